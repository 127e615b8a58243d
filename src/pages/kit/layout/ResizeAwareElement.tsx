import { createElement, type HTMLAttributes, type ReactNode, useLayoutEffect, useRef, useState } from 'react';

const SIDES = ['left', 'bottom', 'top', 'right', 'width', 'height', 'x', 'y'] as const;

/** In pixels; nothing is set before the first measurement. */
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

/** Smaller changes would have the content drawn all the time while a pane moves. */
const NOTICEABLE = 5;

function isNoticeable(old: ElementRect, next: DOMRectReadOnly): boolean {
  return SIDES.some((side) => Math.abs(next[side] - (old[side] ?? Number.NEGATIVE_INFINITY)) >= NOTICEABLE);
}

interface ResizeAwareElementProps extends Omit<HTMLAttributes<HTMLElement>, 'children'> {
  tagName: keyof HTMLElementTagNameMap;
  children: (rect: ElementRect) => ReactNode;
}

/** An element whose content knows the room it has. */
export function ResizeAwareElement({ tagName, children, ...rest }: ResizeAwareElementProps) {
  const ref = useRef<HTMLElement>(null);
  const [rect, setRect] = useState(INITIAL_RECT);

  useLayoutEffect(() => {
    if (!ref.current) return;
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setRect((old) => (isNoticeable(old, entry.contentRect) ? entry.contentRect : old));
    });
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, []);

  return createElement(tagName, { ...rest, ref }, children(rect));
}
