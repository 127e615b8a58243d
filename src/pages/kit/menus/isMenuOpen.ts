/**
 * Whether a menu is on screen. Where a click on free space creates something, check this when the pointer is pressed,
 * because a click that closes a menu must not also do that.
 */
export function isMenuOpen(): boolean {
  return document.querySelector('.DropdownMenu') !== null;
}
