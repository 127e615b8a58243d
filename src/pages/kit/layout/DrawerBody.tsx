import { type ReactNode, useEffect, useState } from 'react';
import { useLatest } from '../hooks/useLatest';
import { ScrollView } from '../scroll/ScrollView';
import { classNames } from '../utils/classNames';

export interface DrawerBodyProps {
  isOpen: boolean;
  children?: ReactNode;
  /** Of the box inside the part that scrolls. */
  contentInnerClassName?: string | undefined;
  /** Called while the drawer is open, each time the body reaches its top. */
  onScrolledToTop?: (() => void) | undefined;
  onScrolledToBottom?: (() => void) | undefined;
  onScrolledToTopChange?: ((isAtTop: boolean) => void) | undefined;
  onScrolledToBottomChange?: ((isAtBottom: boolean) => void) | undefined;
}

/** The part of a drawer that scrolls; it opens at its end. */
export function DrawerBody({
  isOpen,
  children,
  contentInnerClassName,
  onScrolledToTop,
  onScrolledToBottom,
  onScrolledToTopChange,
  onScrolledToBottomChange,
}: DrawerBodyProps) {
  const [isAtTop, setIsAtTop] = useState(true);
  const [isAtBottom, setIsAtBottom] = useState(true);
  useReportEdge(isAtTop, isOpen, onScrolledToTopChange, onScrolledToTop);
  useReportEdge(isAtBottom, isOpen, onScrolledToBottomChange, onScrolledToBottom);
  return (
    <div className={classNames('Drawer__body', !isAtTop && 'Drawer__body--isScrolled')}>
      <ScrollView
        onScrolledToTopChange={setIsAtTop}
        onScrolledToBottomChange={setIsAtBottom}
        // Bringing the last line into view would scroll the page around, too.
        onDidMount={({ scrollTo }) => scrollTo({ top: Number.MAX_SAFE_INTEGER })}
      >
        <div className={classNames('Drawer__bodyInner', contentInnerClassName)}>{children}</div>
      </ScrollView>
    </div>
  );
}

function useReportEdge(
  isThere: boolean,
  isOpen: boolean,
  onChange: ((isThere: boolean) => void) | undefined,
  onReach: (() => void) | undefined,
): void {
  const latestOnChange = useLatest(onChange);
  useEffect(() => latestOnChange.current?.(isThere), [isThere, latestOnChange]);
  useEffect(() => {
    if (isOpen && isThere) onReach?.();
  }, [isOpen, isThere, onReach]);
}
