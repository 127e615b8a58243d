import { useMemo, useState } from 'react';
import type { ScrollViewProps } from './ScrollView';

interface ScrollViewEdges {
  isScrolledToTop: boolean;
  isScrolledToBottom: boolean;
  /** For the `ScrollView`. */
  props: Pick<ScrollViewProps, 'onScrolledToTopChange' | 'onScrolledToBottomChange'>;
}

/** Follows the edges of a `ScrollView`. */
export function useScrollViewObserver(): ScrollViewEdges {
  const [isScrolledToTop, onScrolledToTopChange] = useState(true);
  const [isScrolledToBottom, onScrolledToBottomChange] = useState(true);
  const props = useMemo(() => ({ onScrolledToTopChange, onScrolledToBottomChange }), []);
  return { isScrolledToTop, isScrolledToBottom, props };
}
