/*
 * Reads, writes and deletes single registry values of the current user. A failed read gives
 * undefined, while a failed write or delete throws; deleting a value that does not exist counts as
 * success.
 */
import { RegDeleteKeyValue, RegGetValue, RegSetKeyValue } from './win32';

/**
 * This is 0x80000001 as a signed 32-bit number, which is how Windows extends the predefined key to
 * pointer size.
 */
const HKEY_CURRENT_USER = -0x7fffffff;
const RRF_RT_ANY = 0xffff;
const REG_SZ = 1;
const ERROR_FILE_NOT_FOUND = 2;

/** Returns the bytes of a value under HKEY_CURRENT_USER, or undefined if there is none. */
export function readUserValue(key: string, name: string): Buffer | undefined {
  const size = new Uint32Array(1);
  // Without a data buffer, the call only stores the needed number of bytes in `size`.
  if (RegGetValue(HKEY_CURRENT_USER, key, name, RRF_RT_ANY, null, null, size) !== 0) return undefined;
  const data = Buffer.alloc(size[0] ?? 0);
  return RegGetValue(HKEY_CURRENT_USER, key, name, RRF_RT_ANY, null, data, size) === 0 ? data : undefined;
}

export function writeUserText(key: string, name: string, text: string): void {
  // REG_SZ data ends with a null character, and its length counts bytes: "ab" takes 6.
  const data = Buffer.from(`${text}\0`, 'utf16le');
  const status = RegSetKeyValue(HKEY_CURRENT_USER, key, name, REG_SZ, data, data.length);
  if (status !== 0) throw new Error(`Writing ${key}\\${name} failed with error ${status}`);
}

export function deleteUserValue(key: string, name: string): void {
  const status = RegDeleteKeyValue(HKEY_CURRENT_USER, key, name);
  if (status !== 0 && status !== ERROR_FILE_NOT_FOUND) {
    throw new Error(`Deleting ${key}\\${name} failed with error ${status}`);
  }
}
