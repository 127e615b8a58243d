/*
 * Damaged stored text costs only its unusable entries: `list` filters them out on reading, and
 * `add` stores what is left together with the new entry.
 */
import { expect, test } from 'vitest';
import { type PendingEventWrite, PendingEventWrites } from './PendingEventWrites';

const WRITE: PendingEventWrite = {
  id: 'w',
  accountId: 'a',
  createdAt: 1,
  call: ['move', { id: 'e', calendarId: 'c' } as never, 'd'],
};

// In the mixed array, null, an entry with only an ID, a call without its event and an unknown
// method are dropped.
test.each([
  ['[{"id":', []],
  ['null', []],
  ['{}', []],
  [
    JSON.stringify([null, { id: 'x' }, { ...WRITE, call: ['move'] }, { ...WRITE, call: ['x', {}] }, WRITE]),
    [WRITE],
  ],
])('of the stored text %s, only complete changes are used, and new ones can be added', (text, expected) => {
  let stored = text;
  const writes = new PendingEventWrites({
    getString: () => stored,
    setString: (_, value) => {
      stored = value;
    },
  });
  expect(writes.list()).toEqual(expected);
  writes.add({ ...WRITE, id: 'new' });
  expect(writes.list()).toEqual([...expected, { ...WRITE, id: 'new' }]);
});
