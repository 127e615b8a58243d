import type { ReferenceElement } from '@floating-ui/react-dom';
import { type RefObject, useRef } from 'react';
import { type ContextMenu, useContextMenu } from '../../../../kit/menus/useContextMenu';

/**
 * Manages the menu of a row, which opens under the clicked slot. A choice replaces the slots, so the menu
 * follows the row instead.
 */
export function useAutomationDropdown(): { row: RefObject<HTMLDivElement | null>; menu: ContextMenu } {
  const row = useRef<HTMLDivElement>(null);
  const menu = useContextMenu({
    enabled: false,
    getAnchor: (slot) => (row.current ? createRowAnchor(row.current, slot) : slot),
  });
  return { row, menu };
}

function createRowAnchor(row: HTMLElement, slot: Element): ReferenceElement {
  const isRightToLeft = getComputedStyle(row).direction === 'rtl';
  const getStart = (rect: DOMRect) => (isRightToLeft ? rect.right : rect.left);
  const rowRect = row.getBoundingClientRect();
  const slotRect = slot.getBoundingClientRect();
  const alignOffset = getStart(slotRect) - getStart(rowRect);
  const sideOffset = slotRect.top - rowRect.bottom;
  return {
    getBoundingClientRect() {
      const rect = row.getBoundingClientRect();
      return new DOMRect(getStart(rect) + alignOffset, rect.bottom + sideOffset, 0, slotRect.height);
    },
    /** The element that gets the focus when the menu closes after the clicked slot was replaced. */
    get contextElement() {
      return row.querySelector('button') ?? row;
    },
  };
}
