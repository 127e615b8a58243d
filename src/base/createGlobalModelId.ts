/** URL-safe Base64. 64 divides 256, so every character is equally likely. */
export const BASE_64_CHARS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';

export function getRandomBytes(count = 24): Uint8Array {
  return crypto.getRandomValues(new Uint8Array(count));
}

/** Generates the ID format used for lists, tasks, labels and client-only objects. */
export function generateClassicId(): string {
  let id = '';
  for (const byte of getRandomBytes()) id += BASE_64_CHARS[byte % 64];
  return id;
}

/** Generates the ID format used for records on boards, in My Day and on grocery lists. */
export function generateUuid4(): string {
  return crypto.randomUUID();
}

export function createGlobalModelId(kind?: 'uuid4'): string {
  return kind === 'uuid4' ? generateUuid4() : generateClassicId();
}
