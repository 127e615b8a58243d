import { isEqual } from 'es-toolkit';

/** A record whose fields are accessed by name. */
export type Fields = Record<string, unknown>;

/** Matches fields that only the service writes or that never change. */
export const SERVICE_FIELDS = /UpdateTime$|^(?:id|__type|lastUpdateDate|userInfoLastUpdateDate)$/;

/** Deep equality that treats undefined as null. */
export function isSame(a: unknown, b: unknown): boolean {
  return a === b || isEqual(a ?? null, b ?? null);
}

/** Returns the name of the field from which the service tells whether an edit of `field` is outdated. */
export function getTimeField(record: Fields, field: string): string {
  return `${field}UpdateTime` in record ? `${field}UpdateTime` : 'lastUpdateDate';
}
