import { readFileSync, writeFileSync } from 'node:fs';

/** Some files are empty when the application has quit. */
const MIN_GARBAGE_LENGTH = 512;

function change(path: string, getContent: (content: Buffer) => Buffer): void {
  writeFileSync(path, getContent(readFileSync(path)));
}

/** Ways to damage a file. A bit is flipped at the end of `marker`, or in the middle of a file without it. */
export const FILE_DAMAGES = {
  overwritten: (path: string) =>
    change(path, ({ length }) => Buffer.alloc(Math.max(length, MIN_GARBAGE_LENGTH), 'garbage')),
  emptied: (path: string) => writeFileSync(path, ''),
  'cut in half': (path: string) => change(path, (content) => content.subarray(0, content.length / 2)),
  'changed in one bit': (path: string, marker: string) =>
    change(path, (content) => {
      const found = content.indexOf(marker);
      const position = found === -1 ? content.length >> 1 : found + marker.length - 1;
      if (content.length > 0) content.writeUInt8(content.readUInt8(position) ^ 1, position);
      return content;
    }),
} as const;
