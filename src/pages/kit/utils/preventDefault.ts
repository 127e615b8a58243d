/** As a mousedown handler, this keeps the focus on the currently focused element. */
export function preventDefault(event: { preventDefault(): void }): void {
  event.preventDefault();
}
