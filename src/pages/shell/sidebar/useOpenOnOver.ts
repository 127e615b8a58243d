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
    let target: Node | undefined;
    // The sidebar's own popups keep it open, but a popup covering the closed sidebar doesn't open it.
    const shouldBeOpen = (element: Element) =>
      !!target && (isOpen ? belongsTo(target, element) : element.contains(target));
    const change = () => {
      timer = undefined;
      // A popup takes the focus before it is known that it was opened from the sidebar.
      if (!sidebar.current || shouldBeOpen(sidebar.current) === isOpen) return;
      if (isOpen) latest.current.close();
      else latest.current.open();
    };
    const handleTargetChange = (event: Event) => {
      const element = sidebar.current;
      if (!element || !(event.target instanceof Node)) return;
      target = event.target;
      // While closing, the sidebar is still under the pointer that closed it and must not reopen.
      const isMoving = element.getAnimations({ subtree: true }).some(isResizing);
      if (shouldBeOpen(element) === isOpen || isMoving) return cancel();
      timer ??= setTimeout(change, isOpen ? OPEN_HOVER_TIMEOUT : OPEN_HOVER_DELAY);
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
