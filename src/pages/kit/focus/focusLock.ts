import { belongsTo } from '../overlays/layerOrigins';

/** Focus locks ignore elements inside this class. Popups opened from within a lock don't need it. */
export const FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME = 'js-FocusLock-always-ignore';

/** Matches the locks that are active. Only the last one in the page holds the focus. */
export const ACTIVE_FOCUS_LOCK = '[data-focus-lock-disabled="false"]';

/** Whether the element is in a popup of the lock or in a dialog on top of it. */
export function isAboveLock(element: Element, lock: Element): boolean {
  return belongsTo(element, lock) || isInLaterDialog(element, lock);
}

/** Whether the lock leaves the focus on the element. */
export function isIgnoredByLock(element: Element, lock: Element): boolean {
  if (element.tagName === 'IFRAME' || element.closest(`.${FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME}`)) return true;
  return isAboveLock(element, lock);
}

/**
 * A dialog shown by `openModal` has no opener element. It is still on top of the lock and must be able to
 * hold the focus while it animates in.
 */
function isInLaterDialog(element: Element, lock: Element): boolean {
  const dialog = element.closest('[aria-modal="true"]');
  return !!dialog && lock.compareDocumentPosition(dialog) === Node.DOCUMENT_POSITION_FOLLOWING;
}
