/*
 * Sends values through the encoder and back and expects an equal copy. The cases are sized to
 * reach the different encodings, such as tables, picked values and sparse columns, so changing a
 * row count can silently move a case to another path.
 */
import { expect, test } from 'vitest';
import { decodePlainData, encodePlainData } from './plainData';

const copy = (value: unknown) => decodePlainData(encodePlainData(value));

class Task {
  constructor(
    readonly id: string,
    readonly labels: ReadonlySet<string>,
    readonly note?: string,
  ) {}

  /**
   * The getter lives on the prototype, so it must not turn up among the encoded fields.
   */
  get isLabelled(): boolean {
    return this.labels.size > 0;
  }
}

/**
 * With 100 rows, `id` has more than 64 distinct values and is stored as a list, while `note` has
 * two and is stored as indexes.
 */
const tasks = Array.from(
  { length: 100 },
  (_, i) => new Task(`t${i}`, new Set([`l${i % 3}`]), i % 2 ? 'x' : undefined),
);

// Reserved keys come from `JSON.parse` because `__proto__` in an object literal would set the
// prototype. The optional objects occur in 100 of 300 rows, too many for indexes, so their column
// leaves out the nulls.
test.each([
  ['undefined', undefined],
  ['numbers', [0, -1.5, Number.NaN, Infinity, -Infinity, null, undefined]],
  [
    'nested maps and sets',
    new Map<unknown, unknown>([
      ['a', new Set([new Map([[1, undefined]])])],
      [2, []],
    ]),
  ],
  ['the reserved keys $ and __proto__', JSON.parse('{"$":"map","__proto__":{"a":1},"b":{"$":null}}')],
  ['a long array of mixed values', [...Array(20).keys(), { a: 1 }, { b: 1 }, [], null]],
  [
    'long nested arrays',
    Array.from({ length: 50 }, (_, i) => ({ rows: Array.from({ length: i }, () => ({ i })) })),
  ],
  [
    'rows with a special key',
    Array.from({ length: 50 }, (_, i) => JSON.parse(`{"__proto__":${i},"$":${i % 2}}`)),
  ],
  [
    'a sparse field',
    Array.from({ length: 200 }, (_, i) => ({
      a: i % 50 ? undefined : i,
      b: i,
      c: i % 3 ? Number.NaN : null,
    })),
  ],
  [
    'an optional object in each row',
    Array.from({ length: 300 }, (_, i) => ({ alert: i % 3 === 1 ? { offset: i } : null })),
  ],
  [
    'rows with a missing or an extra last key',
    [{ a: 1 }, { a: 1, b: 2, c: 3 }].map((last) => [...Array(10).fill({ a: 1, b: 2 }), last]),
  ],
])('round-trips %s', (_, value) => {
  // Strict equality also tells an undefined field from a missing one.
  expect(copy(value)).toStrictEqual(value);
});

test('encodes class instances as their own fields, on their own and inside arrays and maps', () => {
  const plain = tasks.map(({ id, labels, note }) => ({ id, labels, note }));
  expect(copy(tasks[0])).toStrictEqual(plain[0]);
  expect(copy(tasks)).toStrictEqual(plain);
  expect(copy(new Map(tasks.map((task) => [task.id, task])))).toStrictEqual(
    new Map(plain.map((task) => [task.id, task])),
  );
});

test('throws for a value that is not plain data', () => {
  expect(() => encodePlainData({ run: () => 1 })).toThrow('function is not plain data');
});
