import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify(scrypt) as (password: string, salt: Buffer, length: number) => Promise<Buffer>;

/** Clients trim the password when they sign in, but not when they sign up. */
function normalise(password: string): string {
  return password.trim().normalize();
}

/** Returns the salt and the hash, both in base64url, joined by a dot. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const hash = await derive(normalise(password), salt, 32);
  return `${salt.toString('base64url')}.${hash.toString('base64url')}`;
}

export async function verifyPassword(password: string, stored: string | null): Promise<boolean> {
  const [salt = '', hash = ''] = (stored ?? '').split('.');
  const expected = Buffer.from(hash, 'base64url');
  const found = await derive(normalise(password), Buffer.from(salt, 'base64url'), 32);
  return expected.length === found.length && timingSafeEqual(expected, found);
}
