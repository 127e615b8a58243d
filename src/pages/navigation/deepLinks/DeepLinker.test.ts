import { expect, test } from 'vitest';
import { DeepLinker } from './DeepLinker';
import { getActionParams } from './getActionParams';

function createLinker(search = '') {
  const address = { search };
  const linker = new DeepLinker({
    getSearch: () => address.search,
    replaceSearch: (next) => {
      address.search = next;
    },
  });
  const heard: unknown[] = [];
  const push = (action: string, parameters: Record<string, string> = {}) =>
    linker.push(new Map(Object.entries({ action, ...parameters })));
  return { address, linker, heard, push, listen: (value: unknown) => void heard.push(value) };
}

test('a link that comes too early opens once, for the first who can open it', () => {
  const { linker, heard, push, listen } = createLinker();
  push('opentask', { taskid: '1' });
  push('opentask', { taskid: '1' });
  push('opentask', { taskid: '2' });
  const release = linker.on('opentask', listen);
  linker.on('opentask', (id) => listen(id));
  expect(heard).toEqual(['1']);

  release();
  linker.off();
  linker.on('opentask', listen);
  expect(heard).toEqual(['1', '2']);
});

test('links without what they need, or of no known action, are dropped', () => {
  const { linker, heard, push, listen } = createLinker();
  linker.on('openlist', listen);
  linker.on('openmanagespaces', listen);
  push('openlist');
  push('openlist', { listId: 'x' });
  push('toString', { listid: 'x' });
  linker.push(new Map());
  push('openmanagespaces');
  expect(heard).toEqual([{ spaceId: undefined }]);
});

test('a link in the address is opened and leaves it', () => {
  const link = encodeURIComponent('VELMO://velmo?action=openlist&listid=a%20b');
  const { address, linker, heard, listen } = createLinker(`?d=${link}&FEATURE_X=1`);
  linker.on('openlist', listen);
  expect([heard, address.search]).toEqual([['a b'], '?FEATURE_X=1']);
  expect(getActionParams(`?d=${link.replace('%3F', 'x%3F')}`)).toBeNull();
});
