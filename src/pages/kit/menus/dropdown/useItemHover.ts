import { type MouseEvent, useContext, useMemo, useRef } from 'react';
import { useStableCallback } from '../../hooks/useStableCallback';
import { useUnmount } from '../../hooks/useUnmount';
import { waitForPointer } from '../waitForPointer';
import { DropdownContext } from './DropdownContext';

/** Milliseconds that an item must be hovered before its sub-menu opens or another sub-menu closes. */
const SELECT_DELAY = 150;

/**
 * Returns the mouse handlers of a menu item that call `onHover` once the pointer stays on the item. A pointer that only
 * crosses the item on its way to the open sub-menu doesn't count.
 */
export function useItemHover(onHover: () => void) {
  const { subMenu } = useContext(DropdownContext);
  const handleHover = useStableCallback(onHover);
  const cancelHover = useRef<() => void>(undefined);
  useUnmount(() => cancelHover.current?.());
  return useMemo(() => {
    const cancel = () => cancelHover.current?.();
    const start = ({ clientX: x, clientY: y }: MouseEvent) => {
      cancel();
      cancelHover.current = waitForPointer({ x, y }, subMenu, SELECT_DELAY, handleHover);
    };
    return { start, cancel };
  }, [subMenu, handleHover]);
}
