import { useCallback, useSyncExternalStore } from 'react';

/** In CSS pixels. Below this width, a view has no room for a panel beside it. Some stylesheets use it, too. */
export const MIN_WIDTH_FOR_PANEL = 800;

/** Whether the window is narrower than `minWidth`, in CSS pixels. Enlarging the page narrows the window, too. */
export function useIsWindowNarrow(minWidth = MIN_WIDTH_FOR_PANEL): boolean {
  const query = `not (min-width: ${minWidth}px)`;
  const subscribe = useCallback(
    (notify: () => void) => {
      const list = matchMedia(query);
      list.addEventListener('change', notify);
      return () => list.removeEventListener('change', notify);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches);
}
