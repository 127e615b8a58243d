import { expect, test } from 'vitest';
import { DeepLinker } from './DeepLinker';
import { getActionParams } from './getActionParams';

function createLinker(search = '') {
  const location = { search };
  const linker = new DeepLinker({
    getSearch: () => location.search,
    replaceSearch: (next) => {
      location.search = next;
    },
  });
  const received: unknown[] = [];
  const push = (action: string, parameters: Record<string, string> = {}) =>
    linker.push(new Map(Object.entries({ action, ...parameters })));
  return { location, linker, received, push, listen: (value: unknown) => void received.push(value) };
}

test('a link pushed before any listener exists is delivered once, to the first listener', () => {
  const { linker, received, push, listen } = createLinker();
  push('opentask', { taskid: '1' });
  push('opentask', { taskid: '1' });
  push('opentask', { taskid: '2' });
  const release = linker.on('opentask', listen);
  linker.on('opentask', (id) => listen(id));
  expect(received).toEqual(['1']);

  release();
  linker.off();
  linker.on('opentask', listen);
  expect(received).toEqual(['1', '2']);
});

test('links that arrive while they are held are delivered at the end, in their order', () => {
  const { linker, received, push, listen } = createLinker();
  const release = linker.hold();
  push('opentask', { taskid: '1' });
  linker.on('opentask', listen);
  push('opentask', { taskid: '2' });
  expect(received).toEqual([]);
  release();
  push('opentask', { taskid: '3' });
  expect(received).toEqual(['1', '2', '3']);
});

test('drops links that lack a required parameter or have an unknown action', () => {
  const { linker, received, push, listen } = createLinker();
  linker.on('openlist', listen);
  linker.on('openmanagespaces', listen);
  push('openlist');
  push('openlist', { listId: 'x' });
  push('toString', { listid: 'x' });
  linker.push(new Map());
  push('openmanagespaces');
  expect(received).toEqual([{ spaceId: undefined }]);
});

test('a link in the query string is delivered and then removed from the query', () => {
  const link = encodeURIComponent('VELMO://velmo?action=openlist&listid=a%20b');
  const { location, linker, received, listen } = createLinker(`?d=${link}&FEATURE_X=1`);
  linker.on('openlist', listen);
  expect([received, location.search]).toEqual([['a b'], '?FEATURE_X=1']);
  expect(getActionParams(`?d=${link.replace('%3F', 'x%3F')}`)).toBeNull();
});
