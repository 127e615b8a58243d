import { type RefObject, type UIEvent, useLayoutEffect, useRef, useState } from 'react';

/**
 * Tracks which card of a list with rows of equal height is in view. The list scrolls back to the top when its
 * cards change.
 */
export function useCardInView(
  list: RefObject<HTMLElement | null>,
  keys: readonly string[],
  rowHeight: number,
) {
  const [index, setIndex] = useState(0);
  const [isScrolled, setIsScrolled] = useState(false);
  const requestedTop = useRef<number>(null);

  const joinedKeys = keys.join('\n');
  // biome-ignore lint/correctness/useExhaustiveDependencies: other cards start at the top
  useLayoutEffect(() => {
    if (list.current) list.current.scrollTop = 0;
    setIndex(0);
  }, [list, joinedKeys]);

  return {
    key: keys[index],
    isScrolled,
    handleScroll({ currentTarget: { scrollTop } }: UIEvent<HTMLElement>) {
      setIsScrolled(scrollTop > 0);
      // The last cards can't reach the top of the list, so a requested card stays the one in view.
      if (scrollTop === requestedTop.current) return;
      requestedTop.current = null;
      setIndex(Math.round(scrollTop / rowHeight));
    },
    scrollTo(key: string) {
      const requested = keys.indexOf(key);
      if (requested === -1 || !list.current) return;
      list.current.scrollTop = requested * rowHeight;
      requestedTop.current = list.current.scrollTop;
      setIndex(requested);
    },
  };
}
