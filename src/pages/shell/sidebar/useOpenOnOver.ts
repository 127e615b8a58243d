import { type RefObject, useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import { belongsTo } from '../../kit/overlays/layerOrigins';

/** Milliseconds the pointer must stay over the closed sidebar before it opens. */
const OPEN_HOVER_DELAY = 200;
/** Milliseconds the pointer must stay outside the open sidebar before it closes. */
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

/** Opens an unlocked sidebar when the pointer or the focus enters it, and closes it when they leave. */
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
    const handleTargetChange = ({ target }: Event) => {
      const element = sidebar.current;
      if (!element || !(target instanceof Node)) return;
      // The sidebar's own popups keep it open, but a popup covering the closed sidebar doesn't open it.
      const shouldBeOpen = isOpen ? belongsTo(target, element) : element.contains(target);
      // While closing, the sidebar is still under the pointer that closed it and must not reopen.
      const isMoving = element.getAnimations({ subtree: true }).some(isResizing);
      if (shouldBeOpen === isOpen || isMoving) return cancel();
      timer ??= setTimeout(
        () => (isOpen ? latest.current.close() : latest.current.open()),
        isOpen ? OPEN_HOVER_TIMEOUT : OPEN_HOVER_DELAY,
      );
    };
    const controller = new AbortController();
    const { signal } = controller;
    document.addEventListener('pointermove', handleTargetChange, { passive: true, signal });
    document.addEventListener('focusin', handleTargetChange, { signal });
    if (!isOpen) sidebar.current?.addEventListener('pointerleave', cancel, { signal });
    return () => {
      controller.abort();
      cancel();
    };
  }, [isOpen, isLocked, sidebar, latest]);
}
