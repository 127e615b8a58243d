/**
 * Types the `encrypt` call of http_ece, limited to `aes128gcm`.
 */
declare module 'http_ece' {
  import type { ECDH } from 'node:crypto';

  export function encrypt(
    message: Buffer,
    parameters: { version: 'aes128gcm'; privateKey: ECDH; dh: string; authSecret: string },
  ): Buffer;
}
