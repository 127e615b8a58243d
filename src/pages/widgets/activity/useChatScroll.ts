import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ScrollViewHandle } from '../../kit/scroll/ScrollView';

interface ChatScrollOptions {
  isEnabled: boolean;
  scrollView: RefObject<ScrollViewHandle | null>;
  /** Has one child for each entry, oldest first. */
  list: RefObject<HTMLElement | null>;
}

/**
 * Scrolls a feed like a chat. At the bottom it follows new entries. Further up it keeps the user's place, also
 * when older entries are added above, and `hasNewMessages` says that something has arrived below.
 */
export function useChatScroll({ isEnabled, scrollView, list }: ChatScrollOptions) {
  const isAtBottom = useRef(true);
  const [hasNewMessages, setHasNewMessages] = useState(false);
  const previous = useRef<ReturnType<typeof measureRows>>(null);

  const scrollToBottom = useStableCallback((behavior: ScrollBehavior = 'smooth') => {
    const scroller = scrollView.current?.element;
    scroller?.scrollTo({ top: scroller.scrollHeight, behavior });
  });
  /** Only a change is reported, and there is none if the feed counted as being at the bottom all the time. */
  const stayAtBottom = useStableCallback(() => {
    scrollToBottom('instant');
    setHasNewMessages(false);
  });
  const onScrolledToBottomChange = useStableCallback((value: boolean) => {
    isAtBottom.current = value;
    if (value) setHasNewMessages(false);
  });

  // Runs after every render, because the spinner or an error above the rows moves them too.
  useLayoutEffect(() => {
    const scroller = scrollView.current?.element;
    const before = previous.current;
    const now = isEnabled ? measureRows(list.current) : null;
    previous.current = now;
    if (!scroller || !now) return;
    if (!before?.first.isConnected) return scrollToBottom('instant');
    const shift = before.first.offsetTop - before.top;
    if (shift !== 0) scroller.scrollTop += shift;
    if (now.last !== before.last) {
      const wasLastRowVisible =
        before.last.getBoundingClientRect().bottom <= scroller.getBoundingClientRect().bottom;
      if (wasLastRowVisible) stayAtBottom();
      else setHasNewMessages(true);
    } else if (now.count > before.count && shift === 0 && isAtBottom.current) {
      // A poll has brought what others wrote just before the user's own comment.
      stayAtBottom();
    }
  });

  // The comment field takes its room from the feed as it grows.
  useEffect(() => {
    const scroller = scrollView.current?.element;
    if (!isEnabled || !scroller) return;
    const observer = new ResizeObserver(() => isAtBottom.current && stayAtBottom());
    observer.observe(scroller);
    return () => observer.disconnect();
  }, [isEnabled, scrollView, stayAtBottom]);

  return { hasNewMessages, scrollToBottom, onScrolledToBottomChange };
}

function measureRows(list: HTMLElement | null) {
  const [first, last] = [list?.firstElementChild, list?.lastElementChild];
  if (!list || !(first instanceof HTMLElement) || !last) return null;
  return { first, last, top: first.offsetTop, count: list.childElementCount };
}
