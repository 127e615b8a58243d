import { createHash } from 'node:crypto';

/** Returns the text's SHA-256 hash, which can be part of a URL. */
export function hash(text: string): string {
  return createHash('sha256').update(text).digest('base64url');
}
