import { difference, union } from 'es-toolkit';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';

export type SuggestionFilters = UserDetailsRecord['myDaySuggestionFilters'];

/**
 * Applies the changes that lead from `before` to `after` to the filters that another device has changed meanwhile.
 * The service replaces all filters at once, so the other device's would otherwise be lost.
 */
export function rebaseSuggestionFilters(
  before: SuggestionFilters,
  after: SuggestionFilters,
  current: SuggestionFilters,
): SuggestionFilters {
  const kinds = Object.keys({ ...current, ...after });
  return Object.fromEntries(
    kinds.map((kind) => {
      const [old = [], next = [], others = []] = [before?.[kind], after?.[kind], current?.[kind]];
      return [kind, union(difference(others, difference(old, next)), difference(next, old))];
    }),
  );
}
