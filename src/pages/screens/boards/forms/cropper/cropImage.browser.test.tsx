/*
 * Runs `cropImage` with the real canvas and encoders of a browser. Each case cuts one pixel out of
 * a drawn picture, then checks the name and type of the file and decodes it again to check its
 * content.
 */
import { expect, test } from 'vitest';
import { cropImage } from './cropImage';

/** A red pixel beside a blue one. */
async function createPicture(): Promise<HTMLImageElement> {
  const canvas = document.createElement('canvas');
  canvas.width = 2;
  canvas.height = 1;
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  context.fillStyle = 'red';
  context.fillRect(0, 0, 1, 1);
  context.fillStyle = 'blue';
  context.fillRect(1, 0, 1, 1);
  const image = new Image();
  image.src = canvas.toDataURL();
  // The picture must be decoded before it is drawn, or the cut would be empty.
  await image.decode();
  return image;
}

test.each([
  ['photo.webp', 'image/webp', 'photo.webp', 'image/webp'],
  // Browsers can't encode GIF.
  ['photo.gif', 'image/gif', 'photo.png', 'image/png'],
])('%s is cut and stored as what it really is', async (name, type, newName, newType) => {
  // Selects the right pixel, the blue one.
  const region = { x: 1, y: 0, width: 1, height: 1 };
  // The file is empty because only its name and type are used. The pixels come from the picture.
  const cropped = await cropImage(await createPicture(), region, new File([], name, { type }));
  expect([cropped?.name, cropped?.type]).toEqual([newName, newType]);
  const bitmap = await createImageBitmap(cropped as File);
  const canvas = new OffscreenCanvas(1, 1);
  const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  context.drawImage(bitmap, 0, 0);
  const [red = 0, , blue = 0] = context.getImageData(0, 0, 1, 1).data;
  // Limits instead of exact values leave room for lossy encoding.
  expect([bitmap.width, red < 20, blue > 200]).toEqual([1, true, true]);
});
