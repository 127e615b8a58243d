import { createHash } from 'node:crypto';

function sortKeys(_name: string, value: unknown): unknown {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  return Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** A short text that is the same for equal values. An absent value counts as null. */
export function digestValue(value: unknown): string {
  return createHash('sha1')
    .update(JSON.stringify(value ?? null, sortKeys))
    .digest('base64url');
}
