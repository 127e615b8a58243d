/*
 * Checks the geometry of the crop box with plain numbers, without a browser or a rendered dialog.
 * The cases share one fitted picture, `IMAGE`, whose offset of 100 from the top reveals a
 * calculation that forgets where the picture begins.
 */
import { expect, test } from 'vitest';
import {
  type Box,
  type CropHandle,
  createCropBox,
  findHandle,
  fitImage,
  getTargetRatio,
  moveCropBox,
  resizeCropBox,
  toImagePixels,
} from './cropBox';

const box = (x: number, y: number, width: number, height: number): Box => ({ x, y, width, height });
/** A picture of 800 × 400 in an area of 400 × 400. */
const IMAGE = box(0, 100, 400, 200);

// The wanted ratio is applied to 80% of the picture, 320 × 160. A ratio of 1 narrows it to 160 ×
// 160. A ratio of 6 would need a width of 960, so the width stays 320 and the height shrinks
// instead.
test('the picture is fitted into the area, and the first box covers most of it in the wanted ratio', () => {
  expect(fitImage(2, { width: 400, height: 400 })).toEqual(IMAGE);
  expect(createCropBox(IMAGE, getTargetRatio({ fixed: 1 }))).toEqual(box(120, 120, 160, 160));
  // 6 : 1 is the middle of the range.
  const wide = createCropBox(IMAGE, getTargetRatio({ min: 5, max: 7 }));
  expect([wide.width, wide.width / wide.height]).toEqual([320, 6]);
  expect(createCropBox(IMAGE, null)).toEqual(box(40, 120, 320, 160));
});

// Each row drags one handle of a box of 100 × 100 at (100, 150). In the row that stops at the
// edge, the picture ends at y = 300, which leaves 150 below the fixed corner.
test.each<[string, CropHandle, number, number, number | null, Box]>([
  ['a corner follows the larger movement', 'se', 20, 5, 1, box(100, 150, 120, 120)],
  ['the opposite corner stays', 'nw', -10, -20, 1, box(80, 130, 120, 120)],
  ['a side in the middle keeps the centre', 'e', 20, 0, 1, box(100, 140, 120, 120)],
  ['without a ratio, both sides change', 'se', 20, 5, null, box(100, 150, 120, 105)],
  ['the box stays large enough to grab', 'se', -90, -90, 1, box(100, 150, 50, 50)],
  ['with a ratio, the box stops at the edge', 'se', 500, 0, 1, box(100, 150, 150, 150)],
  ['without a ratio, it is pushed back inside', 'e', 350, 0, null, box(0, 150, 400, 100)],
])('%s', (_, handle, dx, dy, ratio, expected) => {
  expect(resizeCropBox(box(100, 150, 100, 100), handle, { dx, dy }, IMAGE, ratio)).toEqual(expected);
});

test('a moved box stops at the edges with its size unchanged', () => {
  // The lowest possible y is 100 + 200 - 100 = 200.
  expect(moveCropBox(box(100, 150, 100, 100), -50, 999, IMAGE)).toEqual(box(0, 200, 100, 100));
});

// The first press is 9 pixels from the corner on both axes, the second 20, with a reach of 12.
test('a press near a corner resizes, even inside the box', () => {
  expect(findHandle(box(100, 150, 100, 100), 109, 159)).toBe('nw');
  expect(findHandle(box(100, 150, 100, 100), 120, 170)).toBeNull();
});

test('a box around the whole picture cuts it out in full size', () => {
  expect(toImagePixels(IMAGE, IMAGE, { width: 800, height: 400 })).toEqual(box(0, 0, 800, 400));
});
