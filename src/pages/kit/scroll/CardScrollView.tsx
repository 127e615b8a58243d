import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useState,
} from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { classNames } from '../utils/classNames';
import { debounceRaf } from '../utils/debounceRaf';
import './CardScrollView.css';

export interface CardScrollViewHandle {
  /** Highlights the card's outline briefly. */
  blip: () => void;
}

export interface CardScrollViewProps {
  children?: ReactNode;
  /** Rendered above the scroll container. */
  headerStickyElement?: ReactNode;
  /** Rendered below the scroll container. */
  bottomStickyElement?: ReactNode;
  className?: string | undefined;
  /** The class name of the scroll container. */
  containerClassName?: string | undefined;
  scrollElementRef?: Ref<HTMLDivElement> | undefined;
  /** Removes the default width limits, which are those of a pane. */
  isWidthless?: boolean | undefined;
  isUnscrollable?: boolean | undefined;
  /** When set, the card animates in on mount. A higher index starts the animation later. */
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
  ref?: Ref<CardScrollViewHandle> | undefined;
}

/** A card with scrollable content between an optional fixed header and footer. */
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
  const [blip] = useState(() => debounceRaf(() => setIsBlip(true)));

  const endBlip = () => setIsBlip(false);
  const endEntering = () => {
    setIsEntering(false);
    onEnterAnimationEnd?.();
  };
  useEndWhileHidden(isBlip, endBlip);
  useEndWhileHidden(isEntering, endEntering);

  useEffect(() => blip.cancel, [blip]);
  useImperativeHandle(ref, () => ({ blip }), [blip]);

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
