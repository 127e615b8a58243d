import { expect, test } from 'vitest';
import { Positioning2 } from './Positioning2';

const { applySort, comparePositions, getNewFirst, getNewLast, getPositionBetween, healPositionsArray } =
  Positioning2;

interface Item {
  name: string;
  position?: string | null;
}

const setPosition = (item: Item, position: string): Item => ({ ...item, position });

/** Parses a list such as "a8000 b": item a has the position "8000" and item b has none. */
const items = (text: string): Item[] =>
  text.split(' ').map((item) => ({ name: item.charAt(0), position: item.slice(1) || null }));
const print = (list: readonly Item[]) => list.map(({ name, position }) => name + position).join(' ');

test.each([
  [undefined, '8000', '8000'],
  ['8000', '7ffc', '8004'],
  ['80008000', '7ffc', '8004'],
  ['0005', '0001', '0009'],
  ['0004', '00038000', '0008'],
  ['0001', '00008000', '0005'],
  ['00010000', '00008000', '0005'],
  ['00008000', '00007ffc', '0004'],
  ['fffa', 'fff6', 'fffe'],
  ['fffb', 'fff7', 'fffb8000'],
  ['fffd8000', 'fff9', 'fffd8004'],
  // No position sorts before "0000".
  ['0000', '0000', '0004'],
])('the new first and last positions for %s are %s and %s', (position, first, last) => {
  expect([getNewFirst(position), getNewLast(position)]).toEqual([first, last]);
});

test.each([
  ['8000', '8004', '8002'],
  ['8001', '8000', '80008000'],
  ['7fffffff', '8000', '7fffffff8000'],
  ['8000', '80008000', '80004000'],
  ['7fff8000', '80008000', '80000000'],
  ['7FFF', '8000', '7fff8000'],
  [null, '8000', '7ffc'],
  ['8000', null, '8004'],
  ['8000', '80000000', '8000'],
])('the position between %s and %s is %s', (low, high, expected) => {
  expect(getPositionBetween(low, high)).toBe(expected);
});

test.each([
  ['a b8000 c8000 d7000', 'a6ffc d7000 b8000 c8004', 'ac'],
  ['a b c', 'a8000 b8004 c8008', 'abc'],
  ['a b c d8000', 'a7ffc b7ffe c7fff d8000', 'abc'],
  ['a8000 b8000 c8000 d8004', 'a8000 b8002 c8003 d8004', 'bc'],
  ['a0000 b0000', 'a8000 b8004', 'ab'],
])('heals %s to %s', (before, after, updated) => {
  const list = items(before);
  const result = healPositionsArray(list, setPosition);
  expect(print(list)).toBe(after);
  expect(result.updated.map(({ name }) => name).join('')).toBe(updated);
});

test('healing with withoutSort keeps the order of the array', () => {
  const list = items('a8004 b8000');
  healPositionsArray(list, setPosition, { withoutSort: true });
  expect(print(list)).toBe('a8004 b8008');
});

test.each([
  ['x8000 y8004 z8008', 'zyx', 'z7ffc y7ffe'],
  ['a8000 c8004 b8008', 'abc', 'b8002'],
  // The second and third items must not get the same position.
  ['a8000 b8004 c8008 d800c', 'adcb', undefined],
])('sorts %s into the order %s', (before, order, expected) => {
  const list = items(before);
  const byOrder = (a: Item, b: Item) => order.indexOf(a.name) - order.indexOf(b.name);
  const { updated } = applySort(list, byOrder, setPosition);
  if (expected) expect(print(updated)).toBe(expected);
  expect(namesByPosition(list, updated)).toBe(order);
});

/** Returns the names ordered by position, with "=" between items whose positions are equal. */
function namesByPosition(list: readonly Item[], updated: readonly Item[]): string {
  const changed = new Map(updated.map((item) => [item.name, item]));
  const sorted = list
    .map((item) => changed.get(item.name) ?? item)
    .sort(Positioning2.comparePositionProperty);
  return sorted
    .map(
      ({ name, position }, i) =>
        (i && !comparePositions(sorted[i - 1]?.position, position) ? '=' : '') + name,
    )
    .join('');
}

/** A seeded pseudo-random number generator (Mulberry32). */
function createRandom(seed: number): (limit: number) => number {
  let state = seed;
  return (limit) => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) % limit;
  };
}

test.each([1, 2, Date.now() % 1_000_000])(
  'random moves and sorts always produce the intended order (seed %i)',
  (seed) => {
    const random = createRandom(seed);
    let list: Item[] = [];
    let nextCode = 0x4e00;
    for (let step = 0; step < 3000; step++) {
      // Half of the inserts go to the start, end or middle, where the gaps between positions run out first.
      const target = random(2)
        ? random(list.length + 1)
        : ([0, list.length, list.length >> 1][random(3)] ?? 0);
      const position = getPositionBetween(list[target - 1]?.position, list[target]?.position);
      const item = { name: String.fromCharCode(nextCode++), position };
      list = list.toSpliced(target, 0, item);
      if (list.length > 40) list = list.toSpliced(random(list.length), 1);

      if (step % 100 === 0) {
        const order = list.map(({ name }) => ({ name, rank: random(1000) })).sort((a, b) => a.rank - b.rank);
        const names = order.map(({ name }) => name).join('');
        const byOrder = (a: Item, b: Item) => names.indexOf(a.name) - names.indexOf(b.name);
        const { updated } = applySort(list, byOrder, setPosition);
        expect(namesByPosition(list, updated)).toBe(names);
        const changed = new Map(updated.map((one) => [one.name, one]));
        list = list.map((one) => changed.get(one.name) ?? one).sort(byOrder);
      }
      expect(namesByPosition(list, [])).toBe(list.map(({ name }) => name).join(''));
    }
  },
);
