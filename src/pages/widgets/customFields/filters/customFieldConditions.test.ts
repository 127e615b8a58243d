/*
 * Checks how operator conditions are turned into stored strings and read back, including the
 * conditions that are not stored and stored values of another shape.
 */
import { expect, test } from 'vitest';
import { type OperatorCondition, parseOperatorCondition, toOperatorCondition } from './customFieldConditions';

// The first value contains a colon itself, which shows that only the first colon separates the
// operator from the value.
test.each<[OperatorCondition, string | undefined]>([
  [{ operator: 'contains', value: 'https://a.example' }, 'contains:https://a.example'],
  [{ operator: 'empty', value: '' }, 'empty'],
  [{ operator: 'eq', value: '' }, undefined],
])('%j is stored as %s', (condition, stored) => {
  expect(toOperatorCondition(condition)).toBe(stored);
  // An incomplete condition can't survive the round trip: "eq" without a value is stored as
  // undefined and comes back as no condition.
  const expected = stored === undefined ? { operator: '', value: '' } : condition;
  expect(parseOperatorCondition(stored)).toEqual(expected);
});

test('a value that is left over from another operator is not stored with "empty"', () => {
  expect(toOperatorCondition({ operator: '!empty', value: 'ash' })).toBe('!empty');
});

test("a stored list, which another type's filter has written, is no condition", () => {
  expect(parseOperatorCondition(['eq:ash'])).toEqual({ operator: '', value: '' });
});
