/** Returns the nearest ancestor that scrolls vertically. Throws if there is none below `<body>`. */
export function findScroller(list: HTMLElement): HTMLElement {
  for (let element = list.parentElement; element; element = element.parentElement) {
    if (element === document.body) {
      throw new Error(
        "VirtualizedTransitionGroup - Currently top level scroller elements such as <body> and <html> and window aren't supported",
      );
    }
    if (/^(auto|scroll)$/.test(getComputedStyle(element).overflowY)) return element;
  }
  throw new Error('VirtualizedTransitionGroup - No scroller element was found');
}
