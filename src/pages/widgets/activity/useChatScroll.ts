import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { ActivityUpdate } from '../../data/activity/ActivityUpdate';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ScrollViewHandle } from '../../kit/scroll/ScrollView';

interface ChatScrollOptions {
  isEnabled: boolean;
  /** Oldest first. */
  data: readonly ActivityUpdate[];
  scrollView: RefObject<ScrollViewHandle | null>;
  list: RefObject<HTMLElement | null>;
}

/**
 * Scrolls a feed like a chat. At the bottom it follows new entries. Further up it keeps the user's place, also
 * when older entries are added above, and `hasNewMessages` says that something has arrived below.
 */
export function useChatScroll({ isEnabled, data, scrollView, list }: ChatScrollOptions) {
  const isAtBottom = useRef(true);
  const [hasNewMessages, setHasNewMessages] = useState(false);
  const previous = useRef<{ firstRow: HTMLElement; top: number; newest: number } | null>(null);

  const scrollToBottom = useStableCallback((behavior: ScrollBehavior = 'smooth') => {
    const scroller = scrollView.current?.element;
    scroller?.scrollTo({ top: scroller.scrollHeight, behavior });
  });
  const onScrolledToBottomChange = useStableCallback((value: boolean) => {
    isAtBottom.current = value;
    if (value) setHasNewMessages(false);
  });

  // Runs after every render, because the spinner or an error above the rows moves them too.
  useLayoutEffect(() => {
    const scroller = scrollView.current?.element;
    const firstRow = list.current?.firstElementChild as HTMLElement | null | undefined;
    const newest = data.at(-1)?.creationDate ?? 0;
    const before = previous.current;
    previous.current = isEnabled && firstRow ? { firstRow, top: firstRow.offsetTop, newest } : null;
    if (!scroller || !previous.current) return;
    if (!before?.firstRow.isConnected) return scrollToBottom('instant');
    const shift = before.firstRow.offsetTop - before.top;
    if (shift !== 0) scroller.scrollTop += shift;
    if (newest <= before.newest) return;
    if (isAtBottom.current) scrollToBottom('instant');
    else setHasNewMessages(true);
  });

  // The comment field takes its room from the feed as it grows.
  useEffect(() => {
    const scroller = scrollView.current?.element;
    if (!isEnabled || !scroller) return;
    const observer = new ResizeObserver(() => isAtBottom.current && scrollToBottom('instant'));
    observer.observe(scroller);
    return () => observer.disconnect();
  }, [isEnabled, scrollView, scrollToBottom]);

  return { hasNewMessages, scrollToBottom, onScrolledToBottomChange };
}
