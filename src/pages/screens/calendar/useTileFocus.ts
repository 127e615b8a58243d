import { isEqual } from 'es-toolkit';
import { type KeyboardEvent, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { findLayer } from '../../kit/overlays/layerOrigins';

const TILE = '.MyCalendarItem, .MyCalendarItemBundle, .MyCalendarAgendaRow';

/** Whether the tile shows the item or stands for several, which include it. */
function hasItem(tile: HTMLElement, itemId: string | null): boolean {
  const { itemId: ownId, itemIds = '' } = tile.dataset;
  return itemId !== null && (ownId === itemId || itemIds.split(' ').includes(itemId));
}

/** What a tile says and where it stands, which together identify its item. */
function getPlace(tile: HTMLElement) {
  // Scrolling doesn't change these.
  return { text: tile.textContent, left: Math.round(tile.getBoundingClientRect().left), top: tile.offsetTop };
}

/** In pixels. */
const FOCUS_RING = 4;

const DIRECTIONS: Partial<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

const getButtons = (tile: Element) =>
  tile.matches('button') ? [tile as HTMLElement] : [...tile.querySelectorAll<HTMLElement>('button')];

const getFocusTarget = (tile: Element) =>
  tile.matches('button') ? (tile as HTMLElement) : tile.querySelector<HTMLElement>('[data-row-focus]');

function setTabStop(root: Element, current: Element): void {
  for (const tile of root.querySelectorAll(TILE)) {
    const tabIndex = tile === current ? 0 : -1;
    // Writing the same value again would also cost time, and there can be hundreds of tiles.
    for (const button of getButtons(tile)) if (button.tabIndex !== tabIndex) button.tabIndex = tabIndex;
  }
}

/** Keeps the current tab stop, or makes the first tile the tab stop. */
function ensureTabStop(root: Element): void {
  const current = root.querySelector(`:is(${TILE}):is(:focus-within, :has([tabindex="0"]), [tabindex="0"])`);
  const tile = current ?? root.querySelector(TILE);
  if (tile) setTabStop(root, tile);
}

/**
 * The browser takes a tile that is below the all-day row for visible, and doesn't scroll to it. A tile further up is out of
 * sight on purpose: the focus has returned to it from a dialog.
 */
function uncover(tile: Element): void {
  const scroller = tile.closest('.MyCalendarCells')?.parentElement;
  const row = scroller?.querySelector('.MyCalendarAllDayRow')?.getBoundingClientRect();
  const { top, bottom } = tile.getBoundingClientRect();
  const covered = row && bottom > row.top ? row.bottom + FOCUS_RING - top : 0;
  if (covered > 0) scroller?.scrollBy({ top: -covered, behavior: 'instant' });
}

/** Returns the nearest tile in a direction. A tile that is further to the side counts as further away. */
function findNeighbour(root: Element, from: Element, [x, y]: readonly [number, number]): Element | null {
  const start = from.getBoundingClientRect();
  let best: Element | null = null;
  let bestDistance = Number.POSITIVE_INFINITY;
  for (const tile of root.querySelectorAll(TILE)) {
    const box = tile.getBoundingClientRect();
    const [dx, dy] = [box.left - start.left, box.top - start.top];
    const ahead = x ? dx * x : dy * y;
    const aside = Math.abs(x ? dy : dx);
    if (tile === from || ahead < 1) continue;
    const distance = ahead + aside * 4;
    if (distance < bestDistance) [best, bestDistance] = [tile, distance];
  }
  return best;
}

/**
 * Makes the tiles a single tab stop, between which the arrow keys move. The tiles themselves don't know about it,
 * so moving the focus renders none of them. `moveHidden` moves an item further that a key has moved to where it has no
 * tile of its own, because others start at the same time or its day already shows as many as fit. `content` is what the
 * tiles are rendered from. Whenever it changes, the focus follows the moved item.
 *
 * Returns the event handlers of the element around the tiles. `follow` focuses the tile of an item if nothing else has
 * the focus. `followLater` does so once the content has changed, also after a dialog that asks about the move.
 */
export function useTileFocus(
  root: RefObject<HTMLElement | null>,
  moveHidden: (itemId: string, event: KeyboardEvent) => void,
  ...content: readonly [unknown, unknown]
) {
  /** The item that a key or a dialog has moved. Its tile is rendered anew in its new day. */
  const movedId = useRef<string | null>(null);
  const focusedPlace = useRef<ReturnType<typeof getPlace> | null>(null);
  const followMoved = useStableCallback(() => {
    const grid = root.current;
    const isLost = () => {
      const active = document.activeElement as HTMLElement;
      const isBundle = active.dataset.itemIds !== undefined;
      return active === document.body || active === grid || (isBundle && !hasItem(active, movedId.current));
    };
    const findMoved = () => {
      const tiles = [...(grid?.querySelectorAll<HTMLElement>(TILE) ?? [])];
      // When several events of a series change, they can get other IDs.
      const place = focusedPlace.current;
      return (
        tiles.find((tile) => hasItem(tile, movedId.current)) ??
        tiles.find((tile) => place !== null && isEqual(getPlace(tile), place))
      );
    };
    const focusMoved = () => {
      const moved = findMoved();
      if (moved) getFocusTarget(moved)?.focus();
      return moved !== undefined;
    };
    if (!grid || !movedId.current) return;
    if (!isLost()) {
      // A dialog may ask whether to tell the guests. Afterwards, the focus returns to the tab stop.
      const moved = grid.contains(document.activeElement) ? undefined : findMoved();
      if (moved) setTabStop(grid, moved);
      return;
    }
    if (focusMoved()) return;
    // On another tile, the next key would move that one.
    grid.tabIndex = -1;
    grid.focus({ preventScroll: true });
    // The weeks of a month render their tiles once they know their height.
    const observer = new MutationObserver(() => {
      if (!movedId.current || !isLost() || focusMoved()) observer.disconnect();
    });
    observer.observe(grid, { childList: true, subtree: true });
    return () => observer.disconnect();
  });
  useLayoutEffect(followMoved, [followMoved, ...content]);
  useEffect(() => {
    // After a click, effects run before the page is painted, and visiting hundreds of tiles would delay that.
    const timer = setTimeout(() => root.current && ensureTabStop(root.current));
    return () => clearTimeout(timer);
  }, [root, ...content]);

  useEffect(() => {
    // A click leaves the focus on nothing. Taking it would close a menu that the user has opened since, for example
    // the settings. Presses in a layer don't count, because that may be the question about the move.
    const forgetMoved = ({ target }: PointerEvent) => {
      if (!findLayer(target as Element)) movedId.current = null;
    };
    document.addEventListener('pointerdown', forgetMoved, { capture: true });
    return () => document.removeEventListener('pointerdown', forgetMoved, { capture: true });
  }, []);

  const follow = useStableCallback((itemId: string) => {
    movedId.current = itemId;
    followMoved();
  });
  const followLater = useStableCallback((itemId: string) => {
    movedId.current = itemId;
  });
  const handlers = {
    onFocus({ target }: { target: Element }) {
      if (target === root.current) return;
      root.current?.removeAttribute('tabindex');
      const tile = target.closest<HTMLElement>(TILE);
      if (!tile || !hasItem(tile, movedId.current)) movedId.current = null;
      if (!root.current || !tile || !root.current.contains(tile)) return;
      setTabStop(root.current, tile);
      if (target.matches(':focus-visible')) uncover(tile);
      focusedPlace.current = getPlace(tile);
    },
    onKeyDown(event: KeyboardEvent) {
      const direction = DIRECTIONS[event.key];
      const target = event.target as HTMLElement;
      const tile = target.closest<HTMLElement>(TILE);
      if (direction && event.altKey && (target === root.current || tile?.dataset.itemIds)) {
        // The browser would go back in its history.
        event.preventDefault();
        if (movedId.current) moveHidden(movedId.current, event);
        return;
      }
      if (!direction || !tile || !root.current?.contains(tile)) return;
      if (event.altKey) movedId.current = tile.dataset.itemId ?? null;
      if (event.altKey || event.ctrlKey || event.metaKey || event.shiftKey || event.defaultPrevented) return;
      event.preventDefault();
      const next = findNeighbour(root.current, tile, direction);
      if (next) getFocusTarget(next)?.focus();
    },
  };
  return { handlers, follow, followLater };
}
