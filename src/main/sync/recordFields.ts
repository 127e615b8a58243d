import { isEqual } from 'es-toolkit';

/** A record, read by the names of its fields. */
export type Fields = Record<string, unknown>;

/** What the service alone writes, or what never changes. */
export const SERVICE_FIELDS = /UpdateTime$|^(?:id|__type|lastUpdateDate|userInfoLastUpdateDate)$/;

/** An absent value counts as null. */
export function isSame(a: unknown, b: unknown): boolean {
  return a === b || isEqual(a ?? null, b ?? null);
}
