import { useMemo } from 'react';
import { useDeselectEvent, useRouterSelectEvent } from './navigationHooks';
import { useRouteParams } from './useRouteParams';

/** Returns the route parameters together with functions that open and close an event in My Day. */
export function useMyDayRouter() {
  const params = useRouteParams();
  const selectEvent = useRouterSelectEvent();
  const deselectEvent = useDeselectEvent();
  return useMemo(() => ({ ...params, selectEvent, deselectEvent }), [params, selectEvent, deselectEvent]);
}
