import { type RefObject, useLayoutEffect, useRef } from 'react';
import { TASK_DROP_ANIMATION } from '../../kit/drag/dragDefaults';

/** Animates the list's children to their new positions whenever `order` changes. */
export function useSlidingItems(list: RefObject<HTMLElement | null>, order: unknown): void {
  const last = useRef({ order, tops: new WeakMap<Element, number>() });
  // Measures after every render, because scrolling a virtualised column also shifts its children.
  useLayoutEffect(() => {
    const scroller = list.current?.parentElement;
    if (!list.current || !scroller) return;
    const children = [...(list.current.children as Iterable<HTMLElement>)];
    const tops = new WeakMap(children.map((child) => [child, child.offsetTop]));
    const before = last.current;
    last.current = { order, tops };
    if (before.order === order) return;

    const { scrollTop, clientHeight } = scroller;
    const isNear = (top: number) => top > scrollTop - clientHeight / 2 && top < scrollTop + clientHeight;
    const slides = children.flatMap((child) => {
      const [from, to] = [before.tops.get(child), tops.get(child) ?? 0];
      if (from === undefined || from === to || !(isNear(from) || isNear(to))) return [];
      // A child that is still animating continues from its current visual position.
      return { child, distance: from - to + new DOMMatrix(getComputedStyle(child).transform).f };
    });
    const timing = { ...TASK_DROP_ANIMATION };
    for (const { child, distance } of slides) {
      child.animate({ transform: [`translateY(${distance}px)`, 'none'] }, timing);
    }
  });
}
