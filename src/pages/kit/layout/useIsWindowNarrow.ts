import { useCallback, useMemo, useSyncExternalStore } from 'react';

/** In CSS pixels. Below this width, a view has no room for a panel beside it. Some stylesheets use it, too. */
export const MIN_WIDTH_FOR_PANEL = 800;

/** Whether the window is narrower than `minWidth`, in CSS pixels. Enlarging the page narrows the window, too. */
export function useIsWindowNarrow(minWidth = MIN_WIDTH_FOR_PANEL): boolean {
  const query = useMemo(() => matchMedia(`not (min-width: ${minWidth}px)`), [minWidth]);
  const subscribe = useCallback(
    (notify: () => void) => {
      query.addEventListener('change', notify);
      return () => query.removeEventListener('change', notify);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => query.matches);
}
