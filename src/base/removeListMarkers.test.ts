/*
 * Checks which line starts count as list markers and which belong to the text.
 */
import { expect, test } from 'vitest';
import { removeListMarkers } from './removeListMarkers';

// In the numbers case, "1)" restarts the count after "2.", and the unnumbered "Plan" doesn't
// interrupt it.
test.each([
  ['bullets', ['- budget', '* who is away', '•\tx', '-'], ['budget', 'who is away', 'x', '']],
  ['check boxes', ['[ ] z', '- [x] milk', '☐ eggs'], ['z', 'milk', 'eggs']],
  ['numbers', ['Plan', '1. draw', '2. build', '1) saw', '2) glue'], ['Plan', 'draw', 'build', 'saw', 'glue']],
])('removes %s', (_, lines, expected) => {
  expect(removeListMarkers(lines)).toEqual(expected);
});

// 24 and 25 are consecutive but don't start from 1, and a single number is never taken for a list.
test.each([
  ['quantities and temperatures', ['3 apples', '-5 °C', '1.5 l milk', '*bold*']],
  ['days', ['24. December', '25. December']],
  ['a single number', ['Party', '1. May']],
  ['links and words in brackets', ['[draft] letter', '(1) note']],
])('keeps %s', (_, lines) => {
  expect(removeListMarkers(lines)).toEqual(lines);
});
