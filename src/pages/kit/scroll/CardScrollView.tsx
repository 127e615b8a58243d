import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { classNames } from '../utils/classNames';
import { rafBatch } from '../utils/rafBatch';
import './CardScrollView.css';

export interface CardScrollViewHandle {
  /** Lets the card light up once. */
  blip: () => void;
}

export interface CardScrollViewProps {
  children?: ReactNode;
  /** Stays above what scrolls. */
  headerStickyElement?: ReactNode;
  /** Stays below what scrolls. */
  bottomStickyElement?: ReactNode;
  className?: string | undefined;
  /** Of the scrolling area. */
  containerClassName?: string | undefined;
  scrollElementRef?: Ref<HTMLDivElement> | undefined;
  /** Otherwise the card is as wide as a pane. */
  isWidthless?: boolean | undefined;
  isUnscrollable?: boolean | undefined;
  /** Lets the card animate in; cards with higher numbers start later. */
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
  ref?: Ref<CardScrollViewHandle> | undefined;
}

/** A card that scrolls inside. */
export function CardScrollView({
  children,
  headerStickyElement,
  bottomStickyElement,
  className,
  containerClassName,
  scrollElementRef,
  isWidthless = false,
  isUnscrollable = false,
  animationEnterIndex,
  onEnterAnimationEnd,
  ref,
}: CardScrollViewProps) {
  const [isBlip, setIsBlip] = useState(false);
  const [isEntering, setIsEntering] = useState(animationEnterIndex !== undefined);
  const cancelBlip = useRef<() => void>(undefined);

  const endBlip = () => setIsBlip(false);
  const endEntering = () => {
    setIsEntering(false);
    onEnterAnimationEnd?.();
  };
  useEndWhileHidden(isBlip, endBlip);
  useEndWhileHidden(isEntering, endEntering);

  useEffect(() => () => cancelBlip.current?.(), []);
  useImperativeHandle(ref, () => ({
    blip() {
      cancelBlip.current?.();
      cancelBlip.current = rafBatch(() => setIsBlip(true));
    },
  }));

  return (
    <article
      className={classNames(
        'CardScrollView',
        !isWidthless && 'CardScrollView--paneWidth',
        isEntering && 'CardScrollView--enter',
        isBlip && 'CardScrollView--blip',
        className,
      )}
      style={{ '--CardScrollView-index': animationEnterIndex } as CSSProperties}
      onAnimationEnd={({ target, currentTarget }) => {
        if (isEntering && target === currentTarget) endEntering();
      }}
      onTransitionEnd={({ target, currentTarget }) => {
        if (target === currentTarget) endBlip();
      }}
    >
      {headerStickyElement}
      <div
        ref={scrollElementRef}
        className={classNames(
          'CardScrollView__scroll',
          isUnscrollable && 'CardScrollView__scroll--isUnscrollable',
          containerClassName,
        )}
      >
        {children}
      </div>
      {bottomStickyElement}
    </article>
  );
}
