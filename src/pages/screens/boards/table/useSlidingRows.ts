/*
 * After each render, compares where the rendered rows start with where they started before, and
 * slides the moved ones from the old place to the new one.
 */
import type { VirtualItem } from '@tanstack/react-virtual';
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { TASK_DROP_ANIMATION } from '../../../kit/drag/dragDefaults';
import type { TableRow } from './tableRows';

/** Animates the rendered rows to their new positions whenever `rows` changes. */
export function useSlidingRows(
  list: RefObject<HTMLElement | null>,
  rows: readonly TableRow[],
  measurements: readonly VirtualItem[],
): void {
  const last = useRef({ rows, starts: new Map<string, number>() });
  // Without a dependency list, this also records rows that appear by scrolling. The starts are
  // saved before the check of `rows`, so the next change compares with the latest layout.
  useLayoutEffect(() => {
    const elements = [...((list.current?.children ?? []) as Iterable<HTMLElement>)];
    const starts = new Map(
      elements.map(({ dataset }) => [dataset.itemId ?? '', measurements[Number(dataset.index)]?.start ?? 0]),
    );
    const before = last.current;
    last.current = { rows, starts };
    if (before.rows === rows) return;
    for (const element of elements) {
      const id = element.dataset.itemId ?? '';
      const distance = (before.starts.get(id) ?? 0) - (starts.get(id) ?? 0);
      if (distance === 0 || !before.starts.has(id) || Math.abs(distance) > window.innerHeight) continue;
      // A row that is still moving continues from where it is seen.
      const offset =
        element.getAnimations().length > 0 ? new DOMMatrix(getComputedStyle(element).transform).f : 0;
      // A row going from 88 to 132 has a distance of -44, so it begins 44 pixels higher, at its
      // old place.
      element.animate(
        { transform: [`translateY(${distance + offset}px)`, 'none'] },
        { ...TASK_DROP_ANIMATION },
      );
    }
  });
}
