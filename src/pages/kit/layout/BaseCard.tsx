/*
 * Renders a card that can animate in once and be highlighted on request. The enter animation
 * depends on state and ends either with the CSS animation or through `useEndWhileHidden`, both by
 * way of `endEntering`. The highlight bypasses state and animates the element directly.
 */
import { type CSSProperties, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { playMotion } from '../animation/playMotion';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { classNames } from '../utils/classNames';
import './BaseCard.css';

export interface BaseCardHandle {
  /** Briefly highlights the card. */
  blip(): void;
}

interface BaseCardProps {
  ref?: Ref<BaseCardHandle> | undefined;
  /** The card's position in a staggered enter animation. If omitted, the card appears without animation. */
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
  children?: ReactNode;
}

/** The card background for a section of a pane. */
export function BaseCard({ ref, animationEnterIndex, onEnterAnimationEnd, children }: BaseCardProps) {
  const element = useRef<HTMLElement>(null);
  useImperativeHandle(ref, () => ({
    blip() {
      if (!element.current) return;
      playMotion(element.current, { backgroundColor: ['var(--color-act-soft)', 'var(--color-panel)'] });
    },
  }));

  // Only the first render decides this: an index that is passed later does not start the
  // animation.
  const [isEntering, setIsEntering] = useState(animationEnterIndex !== undefined);
  const endEntering = () => {
    setIsEntering(false);
    onEnterAnimationEnd?.();
  };
  useEndWhileHidden(isEntering, endEntering);
  return (
    <article
      ref={element}
      className={classNames('BaseCard', isEntering && 'BaseCard--animatedIn')}
      style={{ '--BaseCard-index': animationEnterIndex } as CSSProperties}
      onAnimationEnd={({ target, currentTarget }) => {
        // React's animation events bubble, so without the target check an animation inside
        // `children` would end the card's own. `isEntering` keeps later animations from reporting
        // the end again.
        if (isEntering && target === currentTarget) endEntering();
      }}
    >
      {children}
    </article>
  );
}
