import { useMemo } from 'react';
import { useLocation } from 'react-router';
import { getLocationPathnameParams, type RouteParams } from './getLocationPathnameParams';

export function useRouteParams(): RouteParams {
  const { pathname } = useLocation();
  return useMemo(() => getLocationPathnameParams(pathname), [pathname]);
}
