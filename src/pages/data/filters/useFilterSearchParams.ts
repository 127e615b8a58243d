/*
 * Keeps a set of filters as one JSON object in a single query parameter. Reading falls back to
 * `defaults` when the parameter is absent or unusable. Writing starts from the latest known query
 * string, changes only this parameter and navigates to the result.
 */
import { useCallback, useMemo } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { useLatest } from '../../kit/hooks/useLatest';
import { FILTERS_QUERY_PARAM, type SetFilters } from './FilterState';

/**
 * Reads and writes the filters in the URL. Empty filters are omitted, and the query parameter is removed when
 * no filter is left.
 */
export function useFilterSearchParams<Filters extends object>(
  defaults: Filters,
): [filters: Filters, setFilters: SetFilters<Filters>] {
  const { search } = useLocation();
  const navigate = useNavigate();
  const latestSearch = useLatest(search);
  const text = readParameter(search);
  // `defaults` should be a constant: a new object on each render would give new filters and a new
  // setter every time.
  const filters = useMemo(() => parseFilters(text, defaults), [text, defaults]);

  const setFilters = useCallback<SetFilters<Filters>>(
    (update) => {
      const current = parseFilters(readParameter(latestSearch.current), defaults);
      const next = typeof update === 'function' ? update(current) : update;
      const parameters = new URLSearchParams(latestSearch.current);
      parameters.delete(FILTERS_QUERY_PARAM);
      // A missing `next` counts as no filters, so it removes the parameter.
      const entries = Object.entries(next ?? {}).filter(([, value]) => !isEmpty(value));
      if (entries.length > 0)
        parameters.set(FILTERS_QUERY_PARAM, JSON.stringify(Object.fromEntries(entries)));
      // Remember the new query now, because another update may come before the next render.
      latestSearch.current = `?${parameters}`;
      // Replacing the history entry keeps the back button from stepping through earlier filter
      // choices.
      navigate({ search: latestSearch.current }, { replace: true });
    },
    [navigate, latestSearch, defaults],
  );
  return [filters, setFilters];
}

/**
 * A parameter that occurs more than once is treated like an absent one, as neither value takes
 * precedence.
 */
function readParameter(search: string): string | null {
  const [text = null, ...others] = new URLSearchParams(search).getAll(FILTERS_QUERY_PARAM);
  return others.length === 0 ? text : null;
}

/**
 * Broken JSON, `null`, `3` and `[]` all give `defaults`. The values inside an object are not
 * checked, so readers such as `useFilterEntries` test the type themselves.
 */
function parseFilters<Filters extends object>(text: string | null, defaults: Filters): Filters {
  if (text === null) return defaults;
  try {
    const filters: unknown = JSON.parse(text);
    return typeof filters === 'object' && filters && !Array.isArray(filters)
      ? (filters as Filters)
      : defaults;
  } catch {
    return defaults;
  }
}

function isEmpty(value: unknown): boolean {
  return !value || (Array.isArray(value) && value.length === 0);
}
