import { inflateSync } from 'node:zlib';

export interface Bitmap {
  width: number;
  height: number;
  /** Red, green, blue and alpha bytes, row by row. */
  pixels: Buffer;
}

const SIGNATURE_LENGTH = 8;
/** The bit depth, colour type, compression, filter method and interlacing of plain 8-bit RGBA. */
const RGBA_FORMAT = Buffer.from([8, 6, 0, 0, 0]);
const BYTES_PER_PIXEL = 4;

type Predictor = (left: number, above: number, aboveLeft: number) => number;

/** Indexed by the filter type that starts each row. */
const PREDICTORS: Predictor[] = [
  () => 0,
  (left) => left,
  (_left, above) => above,
  (left, above) => (left + above) >> 1,
  (left, above, aboveLeft) => {
    const distance = (value: number) => Math.abs(left + above - aboveLeft - value);
    return [left, above, aboveLeft].reduce((best, value) =>
      distance(value) < distance(best) ? value : best,
    );
  },
];

/** Decodes the data URL of one of the application's icons. Throws unless it is a plain 8-bit RGBA image. */
export function decodePng(dataUrl: string): Bitmap {
  const file = Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64');
  const header = readChunks(file, 'IHDR');
  if (!header.subarray(8).equals(RGBA_FORMAT)) throw new Error('The icon is not an 8-bit RGBA PNG');
  const width = header.readUInt32BE(0);
  const height = header.readUInt32BE(4);
  const rows = inflateSync(readChunks(file, 'IDAT'));
  const stride = width * BYTES_PER_PIXEL;
  const pixels = Buffer.alloc(stride * height);
  const read = (x: number, y: number) => (x < 0 || y < 0 ? 0 : (pixels[y * stride + x] ?? 0));
  for (let y = 0; y < height; y++) {
    const start = y * (stride + 1);
    const predict = PREDICTORS[rows.readUInt8(start)];
    if (!predict) throw new Error('The icon is corrupt');
    for (let x = 0; x < stride; x++) {
      const left = x - BYTES_PER_PIXEL;
      const prediction = predict(read(left, y), read(x, y - 1), read(left, y - 1));
      pixels[y * stride + x] = rows.readUInt8(start + 1 + x) + prediction;
    }
  }
  return { width, height, pixels };
}

/** A chunk consists of its length, its type, its data and a checksum. */
function readChunks(file: Buffer, type: string): Buffer {
  const parts: Buffer[] = [];
  for (let start = SIGNATURE_LENGTH; start < file.length; ) {
    const end = start + 8 + file.readUInt32BE(start);
    if (file.toString('latin1', start + 4, start + 8) === type) parts.push(file.subarray(start + 8, end));
    start = end + 4;
  }
  return Buffer.concat(parts);
}
