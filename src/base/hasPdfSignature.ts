/** PDF readers accept this many other bytes before the signature. */
const SEARCHED_LENGTH = 1024;

export function hasPdfSignature(content: ArrayBuffer): boolean {
  return String.fromCharCode(...new Uint8Array(content.slice(0, SEARCHED_LENGTH))).includes('%PDF-');
}
