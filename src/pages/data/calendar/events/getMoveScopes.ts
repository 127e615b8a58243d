import { isSameDay } from 'date-fns';
import type { RecurrenceScope } from './EventOperations';

/**
 * Returns the scopes that the user can choose from after moving an event of a series. All events can only move within
 * their days.
 */
export function getMoveScopes(from: number, to: number): readonly RecurrenceScope[] {
  return isSameDay(from, to)
    ? ['onlyThis', 'allEvents', 'thisAndFollowing']
    : ['onlyThis', 'thisAndFollowing'];
}
