/**
 * Whether a menu is on screen. Where pressing the pointer on free space starts to create something, check this first,
 * because a press that closes a menu must not also do that.
 */
export function isMenuOpen(): boolean {
  return document.querySelector('.DropdownMenu') !== null;
}
