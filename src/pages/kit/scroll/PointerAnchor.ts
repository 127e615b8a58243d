import { Cleanup } from '../../../base/Cleanup';
import { TASK_DROP_ANIMATION } from '../drag/dragDefaults';
import './PointerAnchor.css';

/** How long after a change, in milliseconds, rows may begin to move: once it has rendered, and after a new check mark. */
const RENDER_TIME = 1000;
/** How long, in milliseconds, a list stays shifted while the pointer rests. */
const REST_TIME = 5000;
/** How long, in milliseconds, a list counts as being scrolled after an event. A turn of the mouse wheel is animated. */
const SCROLL_PAUSE = 200;

const CONTROL = ':is(button, a, input, [role="button"]):hover';
const ROW = 'li, tr';
/** The attribute of a list in which ticked rows wait for the pointer to rest (`useHeldOrder`). */
const TICKED = '[data-holds-order]';

interface Place {
  readonly element: Element;
  readonly top: number;
}

/** The row under the pointer, and what tells why it moves. */
interface Anchor {
  readonly list: HTMLElement;
  readonly row: Place;
  readonly next: Place | null;
  readonly ticked: Element | null;
}

/**
 * Keeps the button under the pointer in place when a change from elsewhere moves its row. Otherwise the user, who is
 * about to click, would tick another task. The browser does that only for rows above the visible ones, and never at the
 * start of a list. There the whole list is shifted until the pointer leaves it or has rested.
 */
export class PointerAnchor {
  static create(): PointerAnchor {
    const anchor = new PointerAnchor();
    const { signal } = anchor._cleanup;
    const listen = (type: string, listener: (event: Event) => void) =>
      window.addEventListener(type, listener, { capture: true, passive: true, signal });
    listen('pointermove', (event) => anchor._handleMove(event as PointerEvent));
    listen('pointerdown', () => {
      // Whatever follows is the user's own change, which must be seen at once.
      anchor._stopWatching();
      // What is dragged would move with its list.
      clearTimeout(anchor._restTimer);
    });
    for (const type of ['pointerup', 'pointercancel']) listen(type, () => anchor._releaseLater());
    listen('wheel', () => anchor._release());
    for (const type of ['wheel', 'scroll']) {
      listen(type, () => {
        anchor._scrollTime = performance.now();
      });
    }
    listen('keydown', () => {
      anchor._isPointerInUse = false;
      anchor._release();
    });
    anchor._cleanup.add(() => anchor._release());
    return anchor;
  }

  private readonly _cleanup = new Cleanup();
  private _isPointerInUse = true;
  private _anchor: Anchor | null = null;
  private _frame = 0;
  private _watchedUntil = 0;
  private _scrollTime = Number.NEGATIVE_INFINITY;
  private _shifted: { readonly list: HTMLElement; readonly distance: number } | null = null;
  private _restTimer: ReturnType<typeof setTimeout> | undefined;

  /** Must be called when a change has arrived and before it renders. */
  hold(): void {
    // The rows move because the user is scrolling. Or a row has just been kept in place, and is still being watched.
    if (performance.now() - this._scrollTime < SCROLL_PAUSE) return;
    this._stopWatching();
    if (this._isPointerInUse) this._anchor = findAnchor();
    if (!this._anchor) return;
    this._watchedUntil = performance.now() + RENDER_TIME;
    this._frame = requestAnimationFrame(this._watch);
  }

  destroy(): void {
    this._cleanup.run();
  }

  private readonly _watch = (): void => {
    const anchor = this._anchor;
    if (!anchor || performance.now() > this._watchedUntil || isMovedByUser(anchor)) return;
    this._frame = requestAnimationFrame(this._watch);
    if (getMove(anchor.row) !== 0) this._moveBack(anchor);
  };

  private _stopWatching(): void {
    cancelAnimationFrame(this._frame);
    this._anchor = null;
  }

  private _moveBack(anchor: Anchor): void {
    const { list, row } = anchor;
    // The rows are gliding to their new places, which is where they must be measured.
    for (const animation of list.getAnimations({ subtree: true })) {
      if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish();
    }
    if (!isPushed(anchor)) {
      this._stopWatching();
      return;
    }
    if (list.scrollTop > 0) list.scrollTop += getMove(row);
    const rest = getMove(row);
    if (rest === 0) return;
    const distance = (this._shifted?.list === list ? this._shifted.distance : 0) - rest;
    // So much has changed that the user must look at the list again anyway.
    if (Math.abs(distance) > list.clientHeight / 2) {
      this._release();
      return;
    }
    this._shifted = { list, distance };
    list.dataset.pointerShift = '';
    list.style.setProperty('--pointer-shift', `${distance}px`);
    this._releaseLater();
  }

  private _handleMove({ target, buttons }: PointerEvent): void {
    this._isPointerInUse = true;
    if (!this._shifted || buttons !== 0) return;
    if (target instanceof Node && this._shifted.list.contains(target)) this._releaseLater();
    else this._release();
  }

  private _releaseLater(): void {
    clearTimeout(this._restTimer);
    if (!this._shifted) return;
    this._restTimer = setTimeout(() => this._release(), REST_TIME);
  }

  private _release(): void {
    this._stopWatching();
    clearTimeout(this._restTimer);
    if (!this._shifted) return;
    const { list, distance } = this._shifted;
    this._shifted = null;
    list.style.removeProperty('--pointer-shift');
    list.animate(
      { marginBlockStart: [`${distance}px`, '0px'] },
      { ...TASK_DROP_ANIMATION, pseudoElement: '::before' },
    );
  }
}

function findAnchor(): Anchor | null {
  const row = [...document.querySelectorAll(CONTROL)].at(-1)?.closest(ROW);
  // A drag or a click has begun, or the row is on its way after the user's own change.
  if (!row || document.querySelector(':active') || row.getAnimations().some(isGliding)) return null;
  let list = row.parentElement;
  while (list && !/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
  const next = row.nextElementSibling;
  return (
    list && { list, row: getPlace(row), next: next && getPlace(next), ticked: document.querySelector(TICKED) }
  );
}

const isGliding = (animation: Animation) => !(animation instanceof CSSTransition);

const getPlace = (element: Element): Place => ({ element, top: element.getBoundingClientRect().top });
const getMove = ({ element, top }: Place) => Math.round(element.getBoundingClientRect().top - top);

/** Whether rows are moving because the user has ticked some of them. */
const isMovedByUser = ({ ticked }: Anchor) => ticked !== null && !ticked.matches(TICKED);

/** Whether other rows have come or gone. A row that moves far without the next one has been moved itself. */
function isPushed({ row, next }: Anchor): boolean {
  if (!row.element.isConnected) return false;
  const isFar = Math.abs(getMove(row)) > 2 * row.element.clientHeight;
  return !isFar || !next?.element.isConnected || getMove(next) === getMove(row);
}
