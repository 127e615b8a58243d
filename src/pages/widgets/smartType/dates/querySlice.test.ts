/*
 * Covers the path of a detection around the request: the text is cut to a query, the result is
 * mapped back onto text that may have changed, and the date's words are then taken out of the
 * title.
 */
import { expect, test } from 'vitest';
import { removeQuerySlice } from './querySlice';
import { getResult, getWitQuery, hasTime } from './witQuery';

// The index only picks the nearest whole-word match. With matches at 8 and 17 and a start of 17,
// the second "tomorrow" goes and the first stays.
test.each([
  ['Call mom tomorrow about it', 9, 'Call mom about it'],
  ['Call mom tomorrow, please', 9, 'Call mom, please'],
  ['Do call mom tomorrow', 9, 'Do call mom'], // text was inserted before the date after detection
  ['News of tomorrow tomorrow!', 17, 'News of tomorrow!'],
  ['Call mom, tomorrow.', 10, 'Call mom.'],
  ['Call mom - tomorrow', 11, 'Call mom'],
  ['Call mom (tomorrow) about it', 10, 'Call mom about it'],
  ['tomorrow: call mom', 0, 'call mom'],
  ['Book tomorrowland', 5, 'Book tomorrowland'], // the date became part of a longer word
  ['Call mom', 9, 'Call mom'],
])('"%s" with the date at %i is titled "%s"', (text, startIndex, title) => {
  expect(removeQuerySlice(text, { querySlice: 'tomorrow', startIndex, grain: 'day' })).toBe(title);
});

test.each([
  ['Rehearsal Friday 18:00 - 20:00', 'Friday 18:00 - 20:00', 'Rehearsal Friday 18:00 - 20:00'],
  ['Unterricht von 15 bis 16 Uhr', 'von 15 bis 16 Uhr', 'Unterricht von 15 bis 16 Uhr'],
  ['Install mon 7am thru wed', 'mon 7am thru wed', 'Install mon 7am thru wed'],
  ['Dentist Friday 9-10 am', 'Friday 9-10 am', 'Dentist Friday 9-10 am'],
  ['Film tonight', 'tonight', 'Film'],
  ['Film 5/8 in the evening', '5/8 in the evening', 'Film'],
])('the title of "%s" keeps an end that is in no other place', (text, querySlice, title) => {
  // Without a grain, the wording alone decides whether the interval has an end. A grain would skip
  // that check and cut the words.
  const interval = { querySlice, startIndex: text.indexOf(querySlice), grain: undefined };
  expect(removeQuerySlice(text, interval)).toBe(title);
});

test.each([
  ['Milk tomorrow and eggs', 5],
  ['  Milk tomorrow', 7],
  ['Silk tomorrow', undefined],
  ['Milk tomorro', undefined],
  ['', undefined],
])('in "%s" the date detected in "Milk tomorrow" starts at %s', (text, startIndex) => {
  // Only the first 13 units must still match, so text added later does no harm. Two leading spaces
  // shift the start from 5 to 7.
  const result = { query: 'Milk tomorrow', querySlice: 'tomorrow', startIndex: 5, endIndex: 13 };
  expect(getResult(text, { ...result, timestamp: 1, grain: 'day' })?.startIndex).toBe(startIndex);
});

test('a long query is truncated without splitting a character', () => {
  expect(getWitQuery('a'.repeat(300))).toHaveLength(280);
  // The emoji takes two UTF-16 units, 279 + 2 = 281, so it is dropped whole.
  expect(getWitQuery(`${'a'.repeat(279)}🎉 tomorrow`)).toBe('a'.repeat(279));
});

test.each([
  ['tomorrow 5pm', 'hour', true],
  ['tomorrow', 'day', false],
  ['tomorrow 3 to 5pm', undefined, true],
  ['from Monday to Friday', 'day', false],
])('whether "%s" has a time', (_, grain, expected) => {
  expect(hasTime({ grain })).toBe(expected);
});
