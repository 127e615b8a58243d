/*
 * Checks which key protects a secret and that `decrypt` returns undefined when the key or the data
 * is wrong. New instances with the same key source stand for a restart.
 */
import { expect, test } from 'vitest';
import { createSecretStorage } from './createSecretStorage';

/**
 * Simulates a system without a keychain, which makes `secretKey` the fallback.
 */
const noSystemKey = () => {
  throw new Error('no secret service runs');
};

test('a secret can be decrypted after a restart, but only with the same key', () => {
  const text = createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' }).encrypt('tökén');

  expect(createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' }).decrypt(text)).toBe('tökén');
  expect(createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'two' }).decrypt(text)).toBeUndefined();
  // The system key "one" takes precedence over `secretKey`, so "two" is not used.
  expect(createSecretStorage({ readSystemKey: () => 'one', secretKey: 'two' }).decrypt(text)).toBe('tökén');
});

test('returns undefined for a corrupt secret', () => {
  const secrets = createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' });
  const bytes = Buffer.from(secrets.encrypt('token'), 'base64');
  // Flips one bit of the encrypted text, so the authentication tag no longer matches.
  bytes[bytes.length - 1] = (bytes.at(-1) ?? 0) ^ 1;
  // The first two texts are too short to hold the 12-byte IV and 16-byte tag.
  for (const text of ['', 'no cipher', bytes.toString('base64')])
    expect(secrets.decrypt(text)).toBeUndefined();
});

test('without a key, a secret can only be decrypted by the same instance', () => {
  const secrets = createSecretStorage({ readSystemKey: noSystemKey });
  expect(secrets.isPersistent).toBe(false);
  expect(secrets.decrypt(secrets.encrypt('token'))).toBe('token');
  expect(
    createSecretStorage({ readSystemKey: noSystemKey }).decrypt(secrets.encrypt('token')),
  ).toBeUndefined();
});
