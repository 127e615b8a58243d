import { type RefObject, useContext, useLayoutEffect } from 'react';
import { AnimationContext } from '../animation/AnimationContext';
import { playMotion } from '../animation/playMotion';
import { useLatest } from '../hooks/useLatest';

const toPixels = (...sizes: number[]) => sizes.map((size) => `${size}px`);

/**
 * When another screen replaces the content of an open dialog, the dialog glides to its new size. Meanwhile it shows the
 * part of the new screen that fits, already in its final place. While a screen stays, only a new width does that: the
 * dialog follows a text that grows, for example, at once.
 */
export function useGlideToSize(card: RefObject<HTMLElement | null>): void {
  const { isAnimating } = useContext(AnimationContext);
  const isAppearing = useLatest(isAnimating);

  useLayoutEffect(() => {
    const { current: element } = card;
    if (!element) return;
    const measure = () => ({
      screen: element.firstElementChild,
      // Without the scroll bar that may appear while the content is still growing.
      width: element.clientWidth,
      height: element.offsetHeight,
      window: `${window.innerWidth} ${window.innerHeight}`,
    });
    let last = measure();

    const observer = new ResizeObserver(() => {
      const [from, to] = [last, measure()];
      last = to;
      const hasNewHeight = from.height !== to.height;
      const isReplaced = hasNewHeight && from.screen !== to.screen;
      if (from.width === to.width && !isReplaced) return;
      if (from.window !== to.window || isAppearing.current) return;
      for (const screen of element.children) {
        if (!(screen instanceof HTMLElement)) continue;
        const { offsetWidth: width, offsetHeight: height } = screen;
        playMotion(screen, {
          alignSelf: ['center', 'center'],
          minInlineSize: toPixels(width, width),
          ...(hasNewHeight && { minBlockSize: toPixels(height, height) }),
        });
      }
      const glide = playMotion(element, {
        overflow: ['clip', 'clip'],
        inlineSize: toPixels(from.width, to.width),
        ...(hasNewHeight && { blockSize: toPixels(from.height, to.height) }),
      });
      if (!glide) return;
      observer.unobserve(element);
      glide.onfinish = () => observer.observe(element);
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [card, isAppearing]);
}
