import { type ReactNode, type Ref, useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { useLatest } from '../hooks/useLatest';
import { useUnmount } from '../hooks/useUnmount';
import { classNames } from '../utils/classNames';
import { rafBatch } from '../utils/rafBatch';
import { isCssScrollBarSupported } from './isCssScrollBarSupported';
import { useScrollEdges } from './useScrollEdges';
import { useScrollToElement } from './useScrollToElement';
import './ScrollView.css';

export interface ScrollViewHandle {
  /** Whether the page can style scroll bars. */
  isCustomScrollbar: boolean;
  /** The element that scrolls. */
  element: HTMLElement | null;
  scrollTo: Element['scrollTo'];
  /** Resolves when the edge is visible, or after a timeout. The same applies to `scrollToBottom`. */
  scrollToTop: (behavior?: ScrollBehavior) => Promise<void>;
  scrollToBottom: (behavior?: ScrollBehavior) => Promise<void>;
}

export interface ScrollViewProps {
  ref?: Ref<ScrollViewHandle> | undefined;
  children?: ReactNode;
  className?: string | undefined;
  /** The class name of the scroll container. */
  containerClassName?: string | undefined;
  hasScrollSnap?: boolean | undefined;
  maxHeight?: number | string | undefined;
  /** Both edges are assumed to be visible at first, so the first call of either callback passes `false`. */
  onScrolledToTopChange?: ((isScrolledToTop: boolean) => void) | undefined;
  onScrolledToBottomChange?: ((isScrolledToBottom: boolean) => void) | undefined;
  onDidMount?: ((handle: ScrollViewHandle) => void) | undefined;
  onWillUnmount?: (() => void) | undefined;
}

/** Scrolls its content vertically and reports when the top or bottom edge enters or leaves the viewport. */
export function ScrollView({
  ref,
  children,
  className,
  containerClassName,
  hasScrollSnap = false,
  maxHeight,
  onScrolledToTopChange,
  onScrolledToBottomChange,
  onDidMount,
  onWillUnmount,
}: ScrollViewProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const top = useRef<HTMLDivElement>(null);
  const bottom = useRef<HTMLDivElement>(null);
  const scrollToElement = useScrollToElement();

  const handle = useMemo((): ScrollViewHandle => {
    const scrollToEdge = async (edge: Element | null, behavior: ScrollBehavior) => {
      if (edge) await scrollToElement(edge, { behavior, block: 'nearest' });
    };
    return {
      get isCustomScrollbar() {
        return isCssScrollBarSupported();
      },
      get element() {
        return scroller.current;
      },
      scrollTo: ((...target: []) => scroller.current?.scrollTo(...target)) as Element['scrollTo'],
      scrollToTop: (behavior = 'smooth') => scrollToEdge(top.current, behavior),
      scrollToBottom: (behavior = 'smooth') => scrollToEdge(bottom.current, behavior),
    };
  }, [scrollToElement]);
  useImperativeHandle(ref, () => handle, [handle]);

  const latestOnDidMount = useLatest(onDidMount);
  useEffect(() => rafBatch(() => latestOnDidMount.current?.(handle)), [latestOnDidMount, handle]);
  useUnmount(() => onWillUnmount?.());
  useScrollEdges({ top, bottom }, { top: onScrolledToTopChange, bottom: onScrolledToBottomChange });

  return (
    <div className={classNames('ScrollView', className)} style={{ maxHeight }}>
      <div
        ref={scroller}
        className={classNames(
          'ScrollView__container',
          hasScrollSnap && 'ScrollView__container--hasScrollSnap',
          containerClassName,
        )}
      >
        <div ref={top} className="ScrollView__edge" />
        {children}
        <div ref={bottom} className="ScrollView__edge" />
      </div>
    </div>
  );
}
