/**
 * Makes one character of each byte, because `btoa` rejects character codes above 255.
 */
export function arrayBufferToBase64(buffer: ArrayBuffer): string {
  return btoa(Array.from(new Uint8Array(buffer), (byte) => String.fromCharCode(byte)).join(''));
}
