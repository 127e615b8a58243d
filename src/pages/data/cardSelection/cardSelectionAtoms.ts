import { difference } from 'es-toolkit';
import { atom, type SetStateAction } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

const NO_CARDS: ReadonlySet<string> = new Set();

/** Null while the selection mode is off, so that no selection can outlive the mode. */
const stateAtom = atom<ReadonlySet<string> | null>(null);

/** Whether the selection mode is on. Turning it off empties the selection. */
export const isMultiselectionAtom = atom(
  (get) => get(stateAtom) !== null,
  (get, set, update: SetStateAction<boolean>) => {
    const current = get(stateAtom);
    const isOn = typeof update === 'function' ? update(current !== null) : update;
    set(stateAtom, isOn ? (current ?? NO_CARDS) : null);
  },
);

/** The IDs of the selected cards, in the order in which they were selected. */
export const selectionAtom = atom((get) => get(stateAtom) ?? NO_CARDS);

/** Selects or deselects a card. Does nothing while the selection mode is off. */
export const toggleCardSelectionAtom = atom(null, (get, set, cardId: string) => {
  const current = get(stateAtom);
  if (!current) return;
  const selection = new Set(current);
  if (!selection.delete(cardId)) selection.add(cardId);
  set(stateAtom, selection);
});

export const deselectCardsAtom = atom(null, (get, set, cardIds: readonly string[]) => {
  const current = get(stateAtom);
  if (current) set(stateAtom, new Set(difference([...current], cardIds)));
});

/** The selected cards that are still in the store. */
export const selectedCardsAtom = atom((get) =>
  [...get(selectionAtom)].flatMap((id) => get(cacheTaxonomy.card.byId(id)) ?? []),
);

export const everySelectedIsDoneAtom = atom((get) => {
  const cards = get(selectedCardsAtom);
  return cards.length > 0 && cards.every(({ isChecked }) => isChecked);
});
