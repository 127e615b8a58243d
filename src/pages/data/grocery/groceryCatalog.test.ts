/*
 * Checks which category typed item names end up in, from exact names to unknown ones.
 */
import { expect, test } from 'vitest';
import { findGroceryCategoryId } from './groceryCatalog';

const DAIRY = 1;
const OTHER = 99;

// "creme fraiche" covers missing accents, "brownie" a singular, "milk for the coffee" a remark,
// and "eggcup" that "Eggs" matches whole words only.
test.each([
  ['mILK ', DAIRY],
  ['2 l milk', DAIRY],
  ['Milk, 2 litres', DAIRY],
  ['creme fraiche', DAIRY],
  ['rye bread', 2],
  ['brownie', 2],
  ['mince pies', 2],
  ['cherry tomato', 0],
  ['strawberry', 0],
  ['apple juice', 4],
  ['organic milk 1 l', 23],
  ['yoghurt, no sugar', DAIRY],
  ['milk for the coffee', DAIRY],
  ['for grandma: biscuits', 6],
  ['sun cream', 11],
  ['shaving cream', 10],
  ['toilet rolls', 12],
  ['loo roll', 12],
  ['washing up liquid', 12],
  ['eggcup', OTHER],
  ['spare key', OTHER],
  ['', OTHER],
])('"%s" belongs to category %i', (name, expected) => {
  expect(findGroceryCategoryId(name)).toBe(expected);
});
