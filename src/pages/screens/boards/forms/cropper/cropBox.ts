/** In pixels, measured from the top left corner of the area that shows the image. */
export interface Box {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

export interface AspectRatio {
  readonly fixed?: number;
  readonly min?: number;
  readonly max?: number;
}

export const CROP_HANDLES = ['nw', 'ne', 'sw', 'se', 'n', 's', 'e', 'w'] as const;
export type CropHandle = (typeof CROP_HANDLES)[number];

const MIN_SIDE = 50;
/** How much of the image the first crop box covers. */
const INITIAL_SHARE = 0.8;
/** How near to a handle a press must be to resize the box instead of moving it. */
const HANDLE_REACH = 12;

/** Returns the width-to-height ratio that the box keeps, or null if it can have any. */
export function getTargetRatio({ fixed, min, max }: AspectRatio = {}): number | null {
  if (fixed) return fixed;
  if (min && max) return (min + max) / 2;
  return min || max || null;
}

/** Returns where an image is shown that is fitted into the area as a whole. */
export function fitImage(imageRatio: number, area: { width: number; height: number }): Box {
  const isWide = imageRatio > area.width / area.height;
  const width = isWide ? area.width : area.height * imageRatio;
  const height = isWide ? area.width / imageRatio : area.height;
  return { x: (area.width - width) / 2, y: (area.height - height) / 2, width, height };
}

/** Returns a centred box that covers most of the image. */
export function createCropBox(image: Box, ratio: number | null): Box {
  let width = image.width * INITIAL_SHARE;
  let height = image.height * INITIAL_SHARE;
  if (ratio) {
    if (height * ratio <= image.width) width = height * ratio;
    else height = width / ratio;
  }
  width = Math.min(width, image.width);
  height = Math.min(height, image.height);
  return { x: image.x + (image.width - width) / 2, y: image.y + (image.height - height) / 2, width, height };
}

export function moveCropBox(box: Box, x: number, y: number, image: Box): Box {
  return {
    ...box,
    x: clamp(x, image.x, image.x + image.width - box.width),
    y: clamp(y, image.y, image.y + image.height - box.height),
  };
}

export function getHandlePosition(
  { x, y, width, height }: Box,
  handle: CropHandle,
): { x: number; y: number } {
  const [horizontal, vertical] = getDirections(handle);
  return { x: x + (width * (horizontal + 1)) / 2, y: y + (height * (vertical + 1)) / 2 };
}

/** Returns the handle at the position, or null if there is none. */
export function findHandle(box: Box, x: number, y: number): CropHandle | null {
  const isNear = (handle: CropHandle) => {
    const position = getHandlePosition(box, handle);
    return Math.abs(position.x - x) < HANDLE_REACH && Math.abs(position.y - y) < HANDLE_REACH;
  };
  return CROP_HANDLES.find(isNear) ?? null;
}

/** Moves a handle by `dx` and `dy`. The opposite side or corner stays in place as long as the image has room. */
export function resizeCropBox(
  box: Box,
  handle: CropHandle,
  { dx, dy }: { dx: number; dy: number },
  image: Box,
  ratio: number | null,
): Box {
  const [horizontal, vertical] = getDirections(handle);
  let width = box.width + dx * horizontal;
  let height = box.height + dy * vertical;
  const followWidth = () => {
    if (ratio) height = width / ratio;
  };
  const followHeight = () => {
    if (ratio) width = height * ratio;
  };
  // At a corner, the direction in which the pointer moved further decides.
  const isWidthLeading = vertical === 0 || (horizontal !== 0 && Math.abs(dx) >= Math.abs(dy));
  if (isWidthLeading) followWidth();
  else followHeight();

  if (width < MIN_SIDE) {
    width = MIN_SIDE;
    followWidth();
  }
  if (height < MIN_SIDE) {
    height = MIN_SIDE;
    followHeight();
  }
  // With a ratio, the box stops at the edge that the handle is dragged to. Without one, it is pushed back.
  const anchor = getHandlePosition(box, getOppositeHandle(handle));
  const maxWidth = ratio ? getRoom(anchor.x, horizontal, image.x, image.width) : image.width;
  const maxHeight = ratio ? getRoom(anchor.y, vertical, image.y, image.height) : image.height;
  if (width > maxWidth) {
    width = maxWidth;
    followWidth();
  }
  if (height > maxHeight) {
    height = maxHeight;
    followHeight();
  }
  const x = anchor.x - (width * (1 - horizontal)) / 2;
  const y = anchor.y - (height * (1 - vertical)) / 2;
  return moveCropBox({ x, y, width, height }, x, y, image);
}

/** Returns the part of the original image that the box covers, in its own pixels. */
export function toImagePixels(box: Box, image: Box, natural: { width: number; height: number }): Box {
  const scaleX = natural.width / image.width;
  const scaleY = natural.height / image.height;
  return {
    x: (box.x - image.x) * scaleX,
    y: (box.y - image.y) * scaleY,
    width: box.width * scaleX,
    height: box.height * scaleY,
  };
}

/** Returns -1 for west and north, 1 for east and south, and 0 for a handle in the middle of a side. */
function getDirections(handle: CropHandle): [horizontal: number, vertical: number] {
  const horizontal = handle.includes('w') ? -1 : handle.includes('e') ? 1 : 0;
  const vertical = handle.includes('n') ? -1 : handle.includes('s') ? 1 : 0;
  return [horizontal, vertical];
}

function getOppositeHandle(handle: CropHandle): CropHandle {
  const opposites = { n: 's', s: 'n', e: 'w', w: 'e' } as const;
  return [...handle].map((side) => opposites[side as keyof typeof opposites]).join('') as CropHandle;
}

/** Returns how far the box can reach from its anchor in a direction. A centred side can use the whole image. */
function getRoom(anchor: number, direction: number, start: number, size: number): number {
  if (direction === 0) return size;
  return direction < 0 ? anchor - start : start + size - anchor;
}

function clamp(value: number, min: number, max: number): number {
  return Math.max(min, Math.min(value, max));
}
