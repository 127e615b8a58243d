import { useMemo } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { isCustomViewActive } from './customViews';

/** Returns the user's custom views (reports across boards), both by ID and sorted by position. */
export function useSyncCustomViews() {
  const all = useSyncQueryAll('userCustomView');
  return useMemo(() => {
    const customViews = new Map([...all].filter(([, view]) => isCustomViewActive(view)));
    return {
      customViews,
      sortedCustomViews: [...customViews.values()].sort(Positioning2.comparePositionProperty),
    };
  }, [all]);
}
