import type { SyntheticEvent } from 'react';
import { OutsideEvents } from './OutsideEvents';

/**
 * A pointer-down handler for controls in a draggable row and for popups. React bubbles events through portals, so
 * without it a click in a popup would start dragging the row or card that opened the popup.
 */
export function preventParentDrag(event: SyntheticEvent<Element>): void {
  event.stopPropagation();
  // A menu that is open elsewhere must still close.
  const isOwnEvent = event.currentTarget.contains(event.target as Node);
  if (isOwnEvent) OutsideEvents.of(document.documentElement).handleStopped(event.nativeEvent);
}
