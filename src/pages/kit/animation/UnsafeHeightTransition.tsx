import { type ReactNode, useContext, useLayoutEffect, useRef } from 'react';
import { classNames } from '../utils/classNames';
import { AnimationContext } from './AnimationContext';
import './UnsafeHeightTransition.css';

/** Animates its own height whenever the height of its content changes. */
export function UnsafeHeightTransition({ children }: { children?: ReactNode }) {
  const outer = useRef<HTMLDivElement>(null);
  const inner = useRef<HTMLDivElement>(null);
  // A dialog that is still appearing takes its final size at once.
  const { isAnimating } = useContext(AnimationContext);

  useLayoutEffect(() => {
    if (!inner.current) return;
    const observer = new ResizeObserver(([entry]) => {
      // On an enlarged page, the height is rounded. If it were a little too low, a dialog around it would show a scroll bar.
      if (entry && outer.current) outer.current.style.height = `${Math.ceil(entry.contentRect.height)}px`;
    });
    observer.observe(inner.current);
    return () => observer.disconnect();
  }, []);

  return (
    <div
      ref={outer}
      className={classNames('UnsafeHeightTransition', isAnimating && 'UnsafeHeightTransition--immediate')}
    >
      <div ref={inner} className="UnsafeHeightTransition__inner">
        {children}
      </div>
    </div>
  );
}
