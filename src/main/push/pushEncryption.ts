import { createECDH, randomBytes } from 'node:crypto';
import { decrypt } from 'http_ece';
import { z } from 'zod';

const CURVE = 'prime256v1';

/** The keys of Web Push message encryption (RFC 8291), in base64url. */
export interface PushKeys {
  publicKey: string;
  privateKey: string;
  authSecret: string;
}

const PushPayload = z.object({
  notification: z.object({ title: z.string().nullish(), body: z.string().nullish() }).nullish(),
  data: z.object({ customData: z.string().nullish() }).nullish(),
});
export type PushPayload = z.output<typeof PushPayload>;

export function createKeys(): PushKeys {
  const pair = createECDH(CURVE);
  return {
    publicKey: pair.generateKeys('base64url'),
    privateKey: pair.getPrivateKey('base64url'),
    authSecret: randomBytes(16).toString('base64url'),
  };
}

/** Throws if the message was altered or encrypted for other keys. */
export function decryptMessage(message: Uint8Array, keys: Omit<PushKeys, 'publicKey'>): string {
  const privateKey = createECDH(CURVE);
  privateKey.setPrivateKey(keys.privateKey, 'base64url');
  return decrypt(Buffer.from(message), {
    version: 'aes128gcm',
    privateKey,
    authSecret: keys.authSecret,
  }).toString();
}

export function decryptPayload(message: Uint8Array, keys: PushKeys): PushPayload {
  const text = decryptMessage(message, keys);
  try {
    return PushPayload.parse(JSON.parse(text));
  } catch {
    // The parser's own error message would put the user's text into the log.
    throw new Error('The payload is invalid');
  }
}
