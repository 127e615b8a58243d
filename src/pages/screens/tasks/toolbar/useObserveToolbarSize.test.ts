/*
 * Checks the label thresholds and member counts of `getToolbarRoom`.
 */
import { expect, test } from 'vitest';
import { getToolbarRoom } from './useObserveToolbarSize';

// At 600, the 120 px above 480 give floor(120 / 28) + 1 = 5 people.
test.each([
  [339, true, 'icon', 1],
  [340, true, 'label', 1],
  [600, false, 'icon', 5],
  [640, false, 'label', 1], // the words take the room of the people
  [700, false, 'label', 3],
])('%i px beside the title (of a list: %s) show %s and %i people', (room, isList, buttonsTheme, people) => {
  expect(getToolbarRoom(room, isList)).toEqual({ buttonsTheme, maxBoardMembers: people });
});
