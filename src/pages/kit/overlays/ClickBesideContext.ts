import { createContext, type RefObject, useContext, useLayoutEffect } from 'react';

/** Holds what a click beside the popover or dialog does instead of closing it. */
export const ClickBesideContext = createContext<RefObject<(() => void) | null> | null>(null);

/**
 * Calls back when the user clicks beside the popover or dialog around the component. The callback must close it. Whoever
 * has ticked something and goes on elsewhere believes that it counts, so pickers save then.
 */
export function useClickBeside(onClickBeside: () => void): void {
  const handler = useContext(ClickBesideContext);
  useLayoutEffect(() => {
    if (!handler) return;
    handler.current = onClickBeside;
    return () => {
      handler.current = null;
    };
  });
}
