/*
 * Checks that the square moves to the detailed end of a picture and stays in the middle without
 * detail.
 */
import { expect, test } from 'vitest';
import { findBestSquare } from './cropAppSidebarProfileImageFile';

test.each([
  ['a landscape with its detail at the end', '00000013', 8, { x: 6, y: 0, side: 2 }],
  ['a landscape without detail', '00000000', 8, { x: 3, y: 0, side: 2 }],
])('the square of %s', (_, row, width, expected) => {
  const brightness = [...row, ...row].map(Number);
  expect(findBestSquare({ width, height: 2 }, brightness)).toEqual(expected);
});

test('the square of a portrait lies above or below', () => {
  // The changes per row are 0, 0, 0, 1, 2 and 2, so rows 4 and 5 win.
  const brightness = [0, 0, 0, 0, 0, 0, 1, 0, 0, 1, 1, 0].map(Number);
  expect(findBestSquare({ width: 2, height: 6 }, brightness)).toEqual({ x: 0, y: 4, side: 2 });
});
