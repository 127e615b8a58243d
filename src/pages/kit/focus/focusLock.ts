import { belongsTo } from '../overlays/layerOrigins';

/** Focus locks leave elements inside this class alone. Popups opened from a locked part need no mark. */
export const FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME = 'js-FocusLock-always-ignore';

/** Whether a lock looks after the focus on the element: it must not pull it out of its own popups. */
export function isGuardedByLock(element: Element, lock: Element | null): boolean {
  if (!lock || lock.contains(element)) return true;
  if (element.tagName === 'IFRAME' || element.closest(`.${FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME}`)) return false;
  return !belongsTo(element, lock) && !isInLaterDialog(element, lock);
}

/** What `openModal` shows belongs to no opener, yet it lies on top and has the keyboard while it is still arriving. */
function isInLaterDialog(element: Element, lock: Element): boolean {
  const dialog = element.closest('[aria-modal="true"]');
  return !!dialog && lock.compareDocumentPosition(dialog) === Node.DOCUMENT_POSITION_FOLLOWING;
}
