import { isTextField } from '../keys/isTextField';
import { ACTIVE_FOCUS_LOCK, isAboveLock, isIgnoredByLock } from './focusLock';
import { canFocus, FOCUSABLE, findNearestTabStop, listTabStops } from './tabStops';
import { watchTyping } from './watchTyping';

/** Returns the visible heading of the dialog that contains the lock, and lets it take the focus. */
function findHeading(lock: Element): HTMLElement | undefined {
  const headingId = lock.closest('[role="dialog"]')?.getAttribute('aria-labelledby');
  const heading = document.getElementById(headingId ?? '');
  if (!heading || !canFocus(heading) || heading.matches('.u-visually-hidden')) return undefined;
  if (!heading.matches(FOCUSABLE)) heading.tabIndex = -1;
  return heading;
}

/** Returns the element that gets the focus when the lock starts. */
function findInitialFocus(lock: HTMLElement): HTMLElement | undefined {
  const stops = listTabStops(lock);
  const marked =
    [...lock.querySelectorAll<HTMLElement>('[data-autofocus]')].find(canFocus) ??
    stops.find((stop) => stop.closest('[data-autofocus-inside]'));
  if (marked) return marked;
  // The field behind a dialog without controls must not keep the focus and take what the user types.
  if (stops.length === 0) return lock;
  const first = stops.find((stop) => !stop.matches('.CloseButton'));
  // A field that wants to be typed in at once takes the focus itself. In any other, the user may type by mistake.
  const isField = isTextField(first ?? null);
  if (first === stops[0] && !isField) return first;
  // On the close button, a space would close the dialog that has just opened.
  return findHeading(lock) ?? (isField ? lock : first) ?? lock;
}

/**
 * Keeps the focus inside the lock until the returned function is called. `isOwn` returns whether the focused
 * element is rendered by the lock's content, for example in a popup.
 */
export function holdFocus(lock: HTMLElement, isOwn: (focused: Element) => boolean): () => void {
  const controller = new AbortController();
  const { signal } = controller;
  let last: HTMLElement | null = null;
  /** The lock's controls when `last` got the focus. They tell what was next to it if it disappears. */
  let controls: HTMLElement[] = [];
  /** Whether another lock has had the focus since `last` got it. */
  let wasCovered = false;
  let frame = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const isTopmost = () => [...document.querySelectorAll(ACTIVE_FOCUS_LOCK)].at(-1) === lock;
  const isAllowed = (focused: Element) =>
    lock.contains(focused) || isOwn(focused) || isIgnoredByLock(focused, lock);

  const remember = (focused: HTMLElement) => {
    last = focused;
    controls = [...lock.querySelectorAll<HTMLElement>(FOCUSABLE)];
    wasCovered = false;
  };

  const focusInside = () => {
    const index = last ? controls.indexOf(last) : 0;
    const target = last && canFocus(last) ? last : findNearestTabStop(controls, index);
    // If only the close button is left, the dialog has other content now.
    const isReplaced = target !== last && target?.matches('.CloseButton');
    const next = (!isReplaced && target) || findInitialFocus(lock);
    if (next === lock) lock.tabIndex = -1;
    next?.focus({ preventScroll: true });
  };

  const handleFocusIn = ({ target }: FocusEvent) => {
    if (!(target instanceof HTMLElement)) return;
    if (!isTopmost()) wasCovered = true;
    else if (target === lock) return;
    else if (lock.contains(target)) remember(target);
    else if (target === lock.previousElementSibling) listTabStops(lock).at(-1)?.focus();
    else if (target === lock.nextElementSibling) listTabStops(lock)[0]?.focus();
    else if (!isAllowed(target)) focusInside();
  };

  const recover = () => {
    const focused = document.activeElement ?? document.body;
    if (!isTopmost() || (focused !== lock && isAllowed(focused))) return;
    // After a click on plain text, too, nothing is focused. Tab then continues from there.
    const isLost = focused !== document.body || wasCovered || !last?.checkVisibility();
    if (!isLost || typing.isInterrupted()) return;
    const pause = last?.isConnected === false ? typing.getPause() : 0;
    clearTimeout(timer);
    if (pause > 0) timer = setTimeout(recover, pause);
    else focusInside();
  };
  // Waits a frame, so that a component that knows a better target can focus it first.
  const scheduleRecovery = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(recover);
  };
  const typing = watchTyping(signal, scheduleRecovery);

  document.addEventListener('focusin', handleFocusIn, { signal });
  document.addEventListener('focusout', scheduleRecovery, { signal });
  // Otherwise a click on plain text would focus the lock again.
  lock.addEventListener('blur', () => lock.removeAttribute('tabindex'), { signal });
  // The browser doesn't report that the focused element has been removed.
  const observer = new MutationObserver(() => {
    const { activeElement } = document;
    // The lock itself has the focus only until its content has loaded.
    if (activeElement === lock || !lock.contains(activeElement)) scheduleRecovery();
  });
  observer.observe(document.body, { childList: true, subtree: true });

  const start = () => {
    const { activeElement } = document;
    if (signal.aborted) return;
    if (activeElement instanceof HTMLElement && lock.contains(activeElement)) remember(activeElement);
    else if (isTopmost() && !(activeElement && isAboveLock(activeElement, lock))) focusInside();
  };
  // A virtualised list renders its rows only after it has measured itself, later in the same task.
  queueMicrotask(start);

  return () => {
    controller.abort();
    observer.disconnect();
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}
