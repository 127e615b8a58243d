import { type RefObject, useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import { belongsTo } from '../../kit/overlays/layerOrigins';

/** Milliseconds that the pointer has to be over the closed sidebar. */
const OPEN_HOVER_DELAY = 200;
/** And away from the open one. */
const OPEN_HOVER_TIMEOUT = 500;

interface Options {
  isOpen: boolean;
  isLocked: boolean;
  open: () => void;
  close: () => void;
}

function isResizing(animation: Animation): boolean {
  return animation instanceof CSSTransition && animation.transitionProperty === 'width';
}

/** Lets a sidebar that isn't locked come for the pointer or the focus, and go when they have left. */
export function useOpenOnOver(sidebar: RefObject<HTMLElement | null>, options: Options): void {
  const { isOpen, isLocked } = options;
  const latest = useLatest(options);

  useEffect(() => {
    if (isLocked) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const cancel = () => {
      clearTimeout(timer);
      timer = undefined;
    };
    const follow = ({ target }: Event) => {
      const element = sidebar.current;
      if (!element || !(target instanceof Node)) return;
      // A menu of the sidebar keeps it open, but what lies over the closed one doesn't call for it.
      const isWanted = isOpen ? belongsTo(target, element) : element.contains(target);
      // Closing, it slides away under the pointer that has just closed it.
      const isMoving = element.getAnimations({ subtree: true }).some(isResizing);
      if (isWanted === isOpen || isMoving) return cancel();
      timer ??= setTimeout(
        () => (isOpen ? latest.current.close() : latest.current.open()),
        isOpen ? OPEN_HOVER_TIMEOUT : OPEN_HOVER_DELAY,
      );
    };
    const controller = new AbortController();
    const { signal } = controller;
    document.addEventListener('pointermove', follow, { passive: true, signal });
    document.addEventListener('focusin', follow, { signal });
    if (!isOpen) sidebar.current?.addEventListener('pointerleave', cancel, { signal });
    return () => {
      controller.abort();
      cancel();
    };
  }, [isOpen, isLocked, sidebar, latest]);
}
