import type { Box } from './cropBox';

const QUALITY = 0.95;

/** The formats that browsers can encode. They encode every other type as PNG. */
const EXTENSIONS: Readonly<Record<string, string>> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/webp': 'webp',
};

/** Cuts the region out of the image. Returns null if the browser can't encode it. */
export async function cropImage(
  image: HTMLImageElement,
  region: Box,
  { name, type }: File,
): Promise<File | null> {
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.floor(region.width));
  canvas.height = Math.max(1, Math.floor(region.height));
  const context = canvas.getContext('2d');
  if (!context) return null;
  context.drawImage(
    image,
    region.x,
    region.y,
    region.width,
    region.height,
    0,
    0,
    region.width,
    region.height,
  );
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, QUALITY));
  if (!blob) return null;
  const fileName =
    blob.type === type ? name : `${name.replace(/\.[^.]*$/, '')}.${EXTENSIONS[blob.type] ?? 'png'}`;
  return new File([blob], fileName, { type: blob.type });
}
