/*
 * Checks `getToolbarFit` around its limits: 600 pixels fit floor((600 - 480) / 28) + 1 = 5
 * avatars, and 700 fit floor((700 - 640) / 28) + 1 = 3.
 */
import { expect, test } from 'vitest';
import { getToolbarFit } from './useObserveToolbarSize';

test.each([
  [339, true, 'icon', 1],
  [340, true, 'label', 1],
  [600, false, 'icon', 5],
  [640, false, 'label', 1], // the labels take the space of the avatars
  [700, false, 'label', 3],
])('%i free pixels (list: %s) fit %s buttons and %i avatars', (width, isList, buttonsTheme, avatars) => {
  expect(getToolbarFit(width, isList)).toEqual({ buttonsTheme, maxBoardMembers: avatars });
});
