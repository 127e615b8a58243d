/**
 * Types the single `http_ece` function that `pushEncryption.ts` calls, for `aes128gcm` only.
 */
declare module 'http_ece' {
  import type { ECDH } from 'node:crypto';

  export function decrypt(
    message: Buffer,
    parameters: { version: 'aes128gcm'; privateKey: ECDH; authSecret: string },
  ): Buffer;
}
