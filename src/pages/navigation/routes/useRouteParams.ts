import { useMemo } from 'react';
import { useLocation } from 'react-router';
import { getLocationPathnameParams, type RouteParams } from './getLocationPathnameParams';

/** Holds the current path only. All components read the same one, and matching it against every route is slow. */
const cache = new Map<string, RouteParams>();

function getCachedParams(pathname: string): RouteParams {
  const cached = cache.get(pathname);
  if (cached) return cached;
  const params = getLocationPathnameParams(pathname);
  cache.clear();
  cache.set(pathname, params);
  return params;
}

export function useRouteParams(): RouteParams {
  const { pathname } = useLocation();
  return useMemo(() => getCachedParams(pathname), [pathname]);
}
