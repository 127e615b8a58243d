/** On mouse-down it keeps the focus in the field that has it. */
export function preventDefault(event: { preventDefault(): void }): void {
  event.preventDefault();
}
