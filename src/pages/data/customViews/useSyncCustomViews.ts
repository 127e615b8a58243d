import { useMemo } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { isCustomViewActive } from './customViews';

/** The user's reports across boards, by id and in their order. */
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
