import { atom, useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { selectionAtom } from './cardSelectionAtoms';

/** Re-renders only when this card is selected or deselected. */
export function useIsCardSelected(cardId: string): boolean {
  return useAtomValue(useMemo(() => atom((get) => get(selectionAtom).has(cardId)), [cardId]));
}
