import { type CSSProperties, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { playMotion } from '../animation/playMotion';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { classNames } from '../utils/classNames';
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
        if (isEntering && target === currentTarget) endEntering();
      }}
    >
      {children}
    </article>
  );
}
