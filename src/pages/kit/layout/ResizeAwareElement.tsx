import { createElement, type HTMLAttributes, type ReactNode, useLayoutEffect, useRef, useState } from 'react';

const SIDES = ['left', 'bottom', 'top', 'right', 'width', 'height', 'x', 'y'] as const;

/** In pixels. All values are undefined before the first measurement. */
export type ElementRect = Readonly<Record<(typeof SIDES)[number], number | undefined>>;

export const INITIAL_RECT: ElementRect = Object.freeze({
  left: undefined,
  bottom: undefined,
  top: undefined,
  right: undefined,
  width: undefined,
  height: undefined,
  x: undefined,
  y: undefined,
});

/** In pixels. Reporting smaller changes would re-render the content constantly while a pane animates. */
const MIN_CHANGE = 5;

function exceedsThreshold(old: ElementRect, next: DOMRectReadOnly): boolean {
  return SIDES.some((side) => Math.abs(next[side] - (old[side] ?? Number.NEGATIVE_INFINITY)) >= MIN_CHANGE);
}

interface ResizeAwareElementProps extends Omit<HTMLAttributes<HTMLElement>, 'children'> {
  tagName: keyof HTMLElementTagNameMap;
  children: (rect: ElementRect) => ReactNode;
}

/**
 * Passes its own content rectangle to its children, ignoring changes under 5 px. If only the width is needed,
 * prefer `useContainerWidth`, which is exact and adds no element.
 */
export function ResizeAwareElement({ tagName, children, ...rest }: ResizeAwareElementProps) {
  const ref = useRef<HTMLElement>(null);
  const [rect, setRect] = useState(INITIAL_RECT);

  useLayoutEffect(() => {
    if (!ref.current) return;
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setRect((old) => (exceedsThreshold(old, entry.contentRect) ? entry.contentRect : old));
    });
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, []);

  return createElement(tagName, { ...rest, ref }, children(rect));
}
