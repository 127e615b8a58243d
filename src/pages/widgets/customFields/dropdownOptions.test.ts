/*
 * Checks how the user's edited options are merged with those that were stored in the meantime,
 * given the list as it was when editing began.
 */
import { expect, test } from 'vitest';
import { mergeDropdownOptions } from './dropdownOptions';

/** Reads options from text such as "a:Gas b:Wood". */
const read = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map((option) => {
      // The part before the colon is the id, which stays the same when an option is renamed.
      const [id = '', name = ''] = option.split(':');
      return { id, name, color: '' };
    });

// Each case lists the options as opened, edited and stored, and then the expected result. In the
// last one Propane beats Butane, so the user's name wins.
test.each([
  ['added by both', 'a:Gas', 'a:Gas b:Wood', 'a:Gas c:Oil', 'a:Gas b:Wood c:Oil'],
  ['deleted by another member', 'a:Gas b:Wood', 'b:Wood a:Gas', 'a:Gas', 'a:Gas'],
  ['deleted by the user', 'a:Gas b:Wood', 'a:Gas', 'a:Gas b:Birch', 'a:Gas'],
  ['renamed by another member', 'a:Gas b:Wood', 'b:Wood a:Gas', 'a:Gas b:Birch', 'b:Birch a:Gas'],
  ['renamed by both', 'a:Gas', 'a:Propane', 'a:Butane', 'a:Propane'],
])('options %s while the user edits them', (_, opened, edited, stored, merged) => {
  expect(mergeDropdownOptions(read(opened), read(edited), read(stored))).toEqual(read(merged));
});
