import { expect, test } from 'vitest';
import { createSecretStorage } from './createSecretStorage';

const noSystemKey = () => {
  throw new Error('no secret service runs');
};

test('a secret is read again by a later start, and by no other key', () => {
  const text = createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' }).encrypt('tökén');

  expect(createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' }).decrypt(text)).toBe('tökén');
  expect(createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'two' }).decrypt(text)).toBeUndefined();
  expect(createSecretStorage({ readSystemKey: () => 'one', secretKey: 'two' }).decrypt(text)).toBe('tökén');
});

test('a damaged secret reads as absent', () => {
  const secrets = createSecretStorage({ readSystemKey: noSystemKey, secretKey: 'one' });
  const bytes = Buffer.from(secrets.encrypt('token'), 'base64');
  bytes[bytes.length - 1] = (bytes.at(-1) ?? 0) ^ 1;
  for (const text of ['', 'no cipher', bytes.toString('base64')])
    expect(secrets.decrypt(text)).toBeUndefined();
});

test('without any key secrets live until the process ends', () => {
  const secrets = createSecretStorage({ readSystemKey: noSystemKey });
  expect(secrets.isPersistent).toBe(false);
  expect(secrets.decrypt(secrets.encrypt('token'))).toBe('token');
  expect(
    createSecretStorage({ readSystemKey: noSystemKey }).decrypt(secrets.encrypt('token')),
  ).toBeUndefined();
});
