/**
 * A pointer-down handler for popups. React bubbles events through portals, so without it a click in a popup
 * would start dragging the row or card that opened the popup.
 */
export function preventParentDrag(event: { stopPropagation(): void }): void {
  event.stopPropagation();
}
