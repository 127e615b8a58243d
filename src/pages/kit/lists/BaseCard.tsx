import { type CSSProperties, type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { classNames } from '../fields/classNames';
import { playMotion } from '../menus/playMotion';
import './BaseCard.css';

export interface BaseCardHandle {
  /** Lights the card up for a moment. */
  blip(): void;
}

interface BaseCardProps {
  ref?: Ref<BaseCardHandle> | undefined;
  /** Its place among cards that enter one after another; without it the card is there at once. */
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
  children?: ReactNode;
}

/** The surface of a pane's parts. */
export function BaseCard({ ref, animationEnterIndex, onEnterAnimationEnd, children }: BaseCardProps) {
  const element = useRef<HTMLElement>(null);
  useImperativeHandle(ref, () => ({
    blip() {
      if (!element.current) return;
      playMotion(element.current, { backgroundColor: ['var(--color-act-soft)', 'var(--color-panel)'] });
    },
  }));

  const isAnimatedIn = animationEnterIndex !== undefined;
  return (
    <article
      ref={element}
      className={classNames('BaseCard', isAnimatedIn && 'BaseCard--animatedIn')}
      style={isAnimatedIn ? ({ '--BaseCard-index': animationEnterIndex } as CSSProperties) : undefined}
      onAnimationEnd={({ target, currentTarget }) => {
        if (target === currentTarget) onEnterAnimationEnd?.();
      }}
    >
      {children}
    </article>
  );
}
