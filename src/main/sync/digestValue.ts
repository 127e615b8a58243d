import { createHash } from 'node:crypto';

function sortKeys(_name: string, value: unknown): unknown {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  return Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** Returns a hash that is the same for deeply equal values. Undefined is treated as null. */
export function digestValue(value: unknown): string {
  return createHash('sha1')
    .update(JSON.stringify(value ?? null, sortKeys))
    .digest('base64url');
}
