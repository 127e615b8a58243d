import { findIana } from 'windows-iana';
import { isTimeZone } from '../records/zonedTime';

/** Microsoft uses both IANA names and its own. Returns null for an unknown name. */
export function getIanaTimeZone(name: string | null | undefined): string | null {
  if (!name) return null;
  return isTimeZone(name) ? name : (findIana(name)[0] ?? null);
}
