import { useMemo, useState } from 'react';
import type { ScrollViewProps } from './ScrollView';

interface ScrollViewEdges {
  isScrolledToTop: boolean;
  isScrolledToBottom: boolean;
  /** Spread these props onto the `ScrollView`. */
  props: Pick<ScrollViewProps, 'onScrolledToTopChange' | 'onScrolledToBottomChange'>;
}

/** Tracks whether a `ScrollView` is scrolled to its top or bottom edge. */
export function useScrollViewObserver(): ScrollViewEdges {
  const [isScrolledToTop, onScrolledToTopChange] = useState(true);
  const [isScrolledToBottom, onScrolledToBottomChange] = useState(true);
  const props = useMemo(() => ({ onScrolledToTopChange, onScrolledToBottomChange }), []);
  return { isScrolledToTop, isScrolledToBottom, props };
}
