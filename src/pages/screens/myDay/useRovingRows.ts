import { clamp } from 'es-toolkit';
import { type FocusEvent, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';

const PAGE_SIZE = 8;

/**
 * Makes one row of a list its tab stop, and moves the focus with the arrow keys, Page Up/Down, Home and End.
 * Each row has `data-item-id` and contains a `data-row-focus` element. The current row must stay rendered.
 * When it is removed, the row that takes its place becomes current.
 */
export function useRovingRows(ids: readonly string[]) {
  const list = useRef<HTMLUListElement>(null);
  const [current, setCurrent] = useState<{ id: string; index: number }>();
  /** Tracked here because a focused element that is removed from the DOM reports no blur event. */
  const hasFocus = useRef(false);
  const isFocusRequested = useRef(false);

  const found = current ? ids.indexOf(current.id) : 0;
  const index = Math.min(found === -1 ? (current?.index ?? 0) : found, ids.length - 1);
  const currentId = ids[index];
  if (current && currentId !== undefined && (current.id !== currentId || current.index !== index)) {
    setCurrent({ id: currentId, index });
  }

  useLayoutEffect(() => {
    const isLost = hasFocus.current && document.activeElement === document.body;
    if (currentId === undefined || (!isLost && !isFocusRequested.current)) return;
    const row = list.current?.querySelector(`[data-item-id="${CSS.escape(currentId)}"]`);
    row?.querySelector<HTMLElement>('[data-row-focus]')?.focus({ preventScroll: true });
    if (isFocusRequested.current) row?.scrollIntoView({ block: 'nearest' });
    isFocusRequested.current = false;
  });

  /** Focuses the row and scrolls to it after the next render. */
  const focusRow = (id: string | undefined) => {
    if (id === undefined) return;
    isFocusRequested.current = true;
    setCurrent({ id, index: ids.indexOf(id) });
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const id = getRowId(event.target);
    if (id === undefined || event.altKey || event.ctrlKey || event.metaKey || event.shiftKey) return;
    const { length } = ids;
    const steps = {
      ArrowUp: -1,
      ArrowDown: 1,
      PageUp: -PAGE_SIZE,
      PageDown: PAGE_SIZE,
      Home: -length,
      End: length,
    };
    if (!Object.hasOwn(steps, event.key)) return;
    event.preventDefault();
    focusRow(ids[clamp(ids.indexOf(id) + steps[event.key as keyof typeof steps], 0, length - 1)]);
  };

  return {
    currentId,
    focusRow,
    listProps: {
      ref: list,
      onKeyDown,
      onFocus({ target }: FocusEvent) {
        hasFocus.current = true;
        const id = getRowId(target);
        if (id !== undefined && id !== current?.id) setCurrent({ id, index: ids.indexOf(id) });
      },
      onBlur() {
        hasFocus.current = false;
      },
    },
  };
}

/** Returns undefined outside the rows, which includes their menus and dialogs. */
export function getRowId(target: EventTarget): string | undefined {
  return target instanceof Element
    ? target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId
    : undefined;
}
