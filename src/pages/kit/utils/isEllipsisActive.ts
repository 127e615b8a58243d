/** Whether the element's text is cut off, so that a tooltip should show all of it. */
export function isEllipsisActive(element: HTMLElement | null | undefined): boolean {
  return !!element && element.offsetWidth < element.scrollWidth;
}
