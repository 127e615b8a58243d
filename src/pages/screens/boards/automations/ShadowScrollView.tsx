/*
 * Wraps the scroll view and turns its reports about reaching the top or the bottom into class
 * names for the style sheet.
 */
import { type ReactNode, type Ref, useState } from 'react';
import { ScrollView, type ScrollViewHandle } from '../../../kit/scroll/ScrollView';
import { classNames } from '../../../kit/utils/classNames';
import './ShadowScrollView.css';

interface ShadowScrollViewProps {
  ref?: Ref<ScrollViewHandle> | undefined;
  children: ReactNode;
}

/** A scroll area with a line at each edge beyond which there is more content. */
export function ShadowScrollView({ ref, children }: ShadowScrollViewProps) {
  // Both flags start as true, so neither line shows until the scroll view reports that it is away
  // from an edge.
  const [isAtTop, setIsAtTop] = useState(true);
  const [isAtBottom, setIsAtBottom] = useState(true);
  return (
    <ScrollView
      ref={ref}
      className={classNames(
        'ShadowScrollView',
        !isAtTop && 'ShadowScrollView--hasMoreAbove',
        !isAtBottom && 'ShadowScrollView--hasMoreBelow',
      )}
      containerClassName="ShadowScrollView__container"
      onScrolledToTopChange={setIsAtTop}
      onScrolledToBottomChange={setIsAtBottom}
    >
      {children}
    </ScrollView>
  );
}
