import { type ReactNode, useLayoutEffect, useRef } from 'react';
import './UnsafeHeightTransition.css';

/** Animates its own height whenever the height of its content changes. */
export function UnsafeHeightTransition({ children }: { children?: ReactNode }) {
  const outer = useRef<HTMLDivElement>(null);
  const inner = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    if (!inner.current) return;
    const observer = new ResizeObserver(([entry]) => {
      if (entry && outer.current) outer.current.style.height = `${entry.contentRect.height}px`;
    });
    observer.observe(inner.current);
    return () => observer.disconnect();
  }, []);

  return (
    <div ref={outer} className="UnsafeHeightTransition">
      <div ref={inner} className="UnsafeHeightTransition__inner">
        {children}
      </div>
    </div>
  );
}
