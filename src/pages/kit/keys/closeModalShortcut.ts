/** Closes dialogs, popups and open menus. */
export const KEYBOARD_SHORTCUT_CLOSE_MODAL = 'escape';
