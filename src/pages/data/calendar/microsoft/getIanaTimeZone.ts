import { isTimeZone } from '../records/zonedTime';
import { WINDOWS_TIME_ZONES } from './WINDOWS_TIME_ZONES';

/** Microsoft uses both IANA names and its own. Returns null for an unknown name. */
export function getIanaTimeZone(name: string | null | undefined): string | null {
  if (!name) return null;
  return isTimeZone(name) ? name : (WINDOWS_TIME_ZONES.get(name) ?? null);
}
