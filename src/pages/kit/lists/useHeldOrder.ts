import { sortBy } from 'es-toolkit';
import { type MouseEvent, useCallback, useMemo, useState } from 'react';
import { useDebounceCallback } from '../hooks/useDebounceCallback';

/** How long, in milliseconds, the pointer must rest after a tick before the ticked rows move. */
const REST_TIME = 1500;

interface ListItem {
  readonly id: string;
}

/** The items of each column from top to bottom, keyed by column. */
type Columns<Item, Key> = ReadonlyMap<Key, readonly Item[]>;

interface HeldPlace<Item, Key> {
  readonly column: Key;
  readonly index: number;
  /** The item as it was before its checkbox was first clicked. */
  readonly before: Item;
  /** The height of its row then, in pixels. */
  readonly height: number;
}

interface HeldItem<Item, Key> extends HeldPlace<Item, Key> {
  /** What is shown in this place now. */
  readonly item: Item;
}

export interface HeldOrderOptions<Item> {
  /** A drag ends the hold, because items are dropped between those that stay in the new order. */
  isDragging?: boolean | undefined;
  /**
   * Returns what to show in the place of a clicked item, or undefined if nothing remains of it. By default this is the
   * item of the list with the same ID. Must have a stable identity.
   */
  find?: ((before: Item) => Item | undefined) | undefined;
}

const NONE: readonly never[] = [];

/**
 * Keeps items in place while the user clicks one checkbox after another. Otherwise the rows below a ticked one would
 * move up just when the pointer reaches them, and the next click would tick the wrong one. The ticked items move once
 * the pointer rests or leaves the list, and immediately when they are ticked with the keyboard.
 *
 * Spread `listProps` on an element around the rows, and set `data-item-id` on each row.
 */
export function useHeldColumns<Item extends ListItem, Key>(
  columns: Columns<Item, Key>,
  { isDragging = false, find }: HeldOrderOptions<Item> = {},
) {
  const [places, setPlaces] = useState<readonly HeldPlace<Item, Key>[]>(NONE);
  if (isDragging && places.length > 0) setPlaces(NONE);
  const held = useMemo(
    () => findHeldItems(columns, places, find ?? (({ id }) => findById(columns, id))),
    [columns, places, find],
  );
  const shown = useMemo(() => holdItems(columns, held), [columns, held]);

  const release = useCallback(() => setPlaces(NONE), []);
  const releaseLater = useDebounceCallback(release, REST_TIME);
  const prolong = () => {
    if (places.length > 0) releaseLater();
  };
  return {
    shown,
    /** Returns undefined unless the item was clicked and hasn't moved yet. */
    getHeldPlace: (id: string) => held.find(({ item }) => item.id === id),
    listProps: {
      /** Tells `PointerAnchor` that the user is ticking rows. */
      'data-holds-order': places.length > 0 || undefined,
      // The checkboxes stop the click from bubbling.
      onClickCapture({ target, detail }: MouseEvent) {
        // The keyboard also clicks, with a count of 0.
        if (detail === 0 || !(target instanceof Element) || !target.closest('[role="checkbox"]')) return;
        const row = target.closest<HTMLElement>('[data-item-id]');
        const id = row?.dataset.itemId;
        if (!row || id === undefined) return;
        const isHeld = held.some(({ item }) => item.id === id);
        setPlaces(isHeld ? places : [...places, ...findPlaces(shown, id, row.offsetHeight)]);
        releaseLater();
      },
      onMouseDownCapture: prolong,
      onMouseMove: prolong,
      onWheel: prolong,
      onMouseLeave: release,
      onKeyDownCapture: release,
    },
  };
}

/** Like `useHeldColumns`, for a single list. */
export function useHeldOrder<Item extends ListItem>(
  items: readonly Item[],
  options?: HeldOrderOptions<Item>,
) {
  const { shown, ...rest } = useHeldColumns(
    useMemo(() => new Map([['', items]]), [items]),
    options,
  );
  return { shown: shown.get('') ?? items, ...rest };
}

function findById<Item extends ListItem>(columns: Columns<Item, unknown>, id: string): Item | undefined {
  for (const column of columns.values()) {
    const item = column.find((other) => other.id === id);
    if (item) return item;
  }
  return undefined;
}

function findPlaces<Item extends ListItem, Key>(
  shown: Columns<Item, Key>,
  id: string,
  height: number,
): HeldPlace<Item, Key>[] {
  return Array.from(shown).flatMap(([column, items]) => {
    const index = items.findIndex((item) => item.id === id);
    const before = items[index];
    return before ? [{ column, index, before, height }] : [];
  });
}

function findHeldItems<Item extends ListItem, Key>(
  columns: Columns<Item, Key>,
  places: readonly HeldPlace<Item, Key>[],
  find: (before: Item) => Item | undefined,
): readonly HeldItem<Item, Key>[] {
  if (places.length === 0) return NONE;
  return places.flatMap((place) => {
    const item = columns.has(place.column) && find(place.before);
    return item ? [{ ...place, item }] : [];
  });
}

/**
 * Puts the held items back to where they were. All others keep their order and fill the remaining rows. If a copy is
 * shown in the place of an item, the item itself is left out, because it would push the rows below down.
 */
function holdItems<Item extends ListItem, Key>(
  columns: Columns<Item, Key>,
  held: readonly HeldItem<Item, Key>[],
): Columns<Item, Key> {
  if (held.length === 0) return columns;
  const heldIds = new Set(held.flatMap(({ item, before }) => [item.id, before.id]));
  const result = new Map(columns);
  for (const [column, items] of columns) {
    const others = items.filter(({ id }) => !heldIds.has(id));
    if (others.length < items.length) result.set(column, others);
  }
  // From top to bottom, so that each index counts the held items above it.
  for (const { column, index, item } of sortBy(held, ['index'])) {
    result.set(column, (result.get(column) ?? []).toSpliced(index, 0, item));
  }
  return result;
}
