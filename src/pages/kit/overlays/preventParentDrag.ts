/** On pointer-down: a press in a popup must not drag the row or card that it was opened from. */
export function preventParentDrag(event: { stopPropagation(): void }): void {
  event.stopPropagation();
}
