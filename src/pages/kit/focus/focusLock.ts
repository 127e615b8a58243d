import { belongsTo } from '../overlays/layerOrigins';

/** Focus locks ignore elements inside this class. Popups opened from within a lock don't need it. */
export const FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME = 'js-FocusLock-always-ignore';

/** Whether the lock should manage focus on the element. It must not pull the focus out of its own popups. */
export function isGuardedByLock(element: Element, lock: Element | null): boolean {
  if (!lock || lock.contains(element)) return true;
  if (element.tagName === 'IFRAME' || element.closest(`.${FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME}`)) return false;
  return !belongsTo(element, lock) && !isInLaterDialog(element, lock);
}

/**
 * A dialog shown by `openModal` has no opener element. It is still on top of the lock and must be able to
 * hold the focus while it animates in.
 */
function isInLaterDialog(element: Element, lock: Element): boolean {
  const dialog = element.closest('[aria-modal="true"]');
  return !!dialog && lock.compareDocumentPosition(dialog) === Node.DOCUMENT_POSITION_FOLLOWING;
}
