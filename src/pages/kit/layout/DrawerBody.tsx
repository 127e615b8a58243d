import {
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useLatest } from '../hooks/useLatest';
import { ScrollView, type ScrollViewHandle } from '../scroll/ScrollView';
import { classNames } from '../utils/classNames';

export interface DrawerBodyProps {
  isOpen: boolean;
  children?: ReactNode;
  scrollViewRef?: Ref<ScrollViewHandle> | undefined;
  /** Applied to the content wrapper inside the scroll container. */
  contentInnerClassName?: string | undefined;
  /** Called each time the body is scrolled to the top while the drawer is open. */
  onScrolledToTop?: (() => void) | undefined;
  onScrolledToBottom?: (() => void) | undefined;
  onScrolledToTopChange?: ((isAtTop: boolean) => void) | undefined;
  onScrolledToBottomChange?: ((isAtBottom: boolean) => void) | undefined;
}

/** The scrollable part of a drawer. It starts scrolled to the bottom. */
export function DrawerBody({
  isOpen,
  children,
  scrollViewRef,
  contentInnerClassName,
  onScrolledToTop,
  onScrolledToBottom,
  onScrolledToTopChange,
  onScrolledToBottomChange,
}: DrawerBodyProps) {
  const scrollView = useRef<ScrollViewHandle>(null);
  useImperativeHandle(scrollViewRef, () => scrollView.current as ScrollViewHandle, []);
  // A frame later, a quickly loaded list would be scrolled past its first rows.
  // `scrollToBottom` uses `scrollIntoView`, which would also scroll the surrounding page.
  useLayoutEffect(() => void scrollView.current?.scrollTo({ top: Number.MAX_SAFE_INTEGER }), []);
  const [isAtTop, setIsAtTop] = useState(true);
  const [isAtBottom, setIsAtBottom] = useState(true);
  useReportEdge(isAtTop, isOpen, onScrolledToTopChange, onScrolledToTop);
  useReportEdge(isAtBottom, isOpen, onScrolledToBottomChange, onScrolledToBottom);
  return (
    <div className={classNames('Drawer__body', !isAtTop && 'Drawer__body--isScrolled')}>
      <ScrollView
        ref={scrollView}
        onScrolledToTopChange={setIsAtTop}
        onScrolledToBottomChange={setIsAtBottom}
      >
        <div className={classNames('Drawer__bodyInner', contentInnerClassName)}>{children}</div>
      </ScrollView>
    </div>
  );
}

function useReportEdge(
  isAtEdge: boolean,
  isOpen: boolean,
  onChange: ((isAtEdge: boolean) => void) | undefined,
  onReach: (() => void) | undefined,
): void {
  const latestOnChange = useLatest(onChange);
  useEffect(() => latestOnChange.current?.(isAtEdge), [isAtEdge, latestOnChange]);
  useEffect(() => {
    if (isOpen && isAtEdge) onReach?.();
  }, [isOpen, isAtEdge, onReach]);
}
