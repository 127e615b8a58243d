/** The side of the stored picture, in pixels. Avatars are up to a third as large. */
const PICTURE_SIZE = 180;
const JPEG_QUALITY = 0.6;
/** The longer side of the copy on which the best square is looked for, in pixels. */
const SAMPLE_SIZE = 64;

/** Returns the square that fills the picture's shorter side and contains the most detail. */
export function findBestSquare(
  { width, height }: { readonly width: number; readonly height: number },
  /** The brightness of each pixel, row by row. */
  brightness: ArrayLike<number>,
): { x: number; y: number; side: number } {
  const side = Math.min(width, height);
  const isLandscape = width > height;
  const length = Math.max(width, height);
  const detail = Array.from({ length }, () => 0);
  for (let y = 1; y < height; y++) {
    for (let x = 1; x < width; x++) {
      const value = brightness[y * width + x] ?? 0;
      const change =
        Math.abs(value - (brightness[y * width + x - 1] ?? 0)) +
        Math.abs(value - (brightness[(y - 1) * width + x] ?? 0));
      const index = isLandscape ? x : y;
      detail[index] = (detail[index] ?? 0) + change;
    }
  }
  const middle = (length - side) / 2;
  let best = { start: Math.floor(middle), sum: Number.NEGATIVE_INFINITY };
  for (let start = 0; start <= length - side; start++) {
    const sum = detail.slice(start, start + side).reduce((total, each) => total + each, 0);
    const isBetter =
      sum > best.sum || (sum === best.sum && Math.abs(start - middle) < Math.abs(best.start - middle));
    if (isBetter) best = { start, sum };
  }
  return isLandscape ? { x: best.start, y: 0, side } : { x: 0, y: best.start, side };
}

function drawScaled(image: ImageBitmap, width: number, height: number): OffscreenCanvasRenderingContext2D {
  const context = new OffscreenCanvas(width, height).getContext('2d');
  if (!context) throw new Error('cropAppSidebarProfileImageFile(): there is no canvas');
  context.drawImage(image, 0, 0, width, height);
  return context;
}

/**
 * Cuts the picture to a small square around its most detailed part. Rejects if the file isn't a picture that the
 * browser can read.
 */
export async function cropAppSidebarProfileImageFile(file: File): Promise<File> {
  const image = await createImageBitmap(file);
  try {
    const scale = Math.min(1, SAMPLE_SIZE / Math.max(image.width, image.height));
    const sample = {
      width: Math.max(1, Math.round(image.width * scale)),
      height: Math.max(1, Math.round(image.height * scale)),
    };
    const { data } = drawScaled(image, sample.width, sample.height).getImageData(
      0,
      0,
      sample.width,
      sample.height,
    );
    const brightness = Array.from(
      { length: sample.width * sample.height },
      (_, index) => (data[4 * index] ?? 0) + (data[4 * index + 1] ?? 0) + (data[4 * index + 2] ?? 0),
    );
    const best = findBestSquare(sample, brightness);
    const side = Math.min(image.width, image.height);
    const x = Math.min(best.x / scale, image.width - side);
    const y = Math.min(best.y / scale, image.height - side);

    const canvas = new OffscreenCanvas(PICTURE_SIZE, PICTURE_SIZE);
    const context = canvas.getContext('2d');
    if (!context) throw new Error('cropAppSidebarProfileImageFile(): there is no canvas');
    // JPEG has no transparency and would show it as black.
    context.fillStyle = 'white';
    context.fillRect(0, 0, PICTURE_SIZE, PICTURE_SIZE);
    context.imageSmoothingQuality = 'high';
    context.drawImage(image, x, y, side, side, 0, 0, PICTURE_SIZE, PICTURE_SIZE);
    const type = 'image/jpeg';
    return new File([await canvas.convertToBlob({ type, quality: JPEG_QUALITY })], file.name, { type });
  } finally {
    image.close();
  }
}
