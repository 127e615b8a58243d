import { useStore } from 'jotai';
import { isMultiselectionAtom, toggleCardSelectionAtom } from '../../data/cardSelection/cardSelectionAtoms';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/**
 * Returns the handler for a click on the circle of a card. While cards are being selected, the circle looks like a box to
 * tick, so it selects the card, as a click beside it does.
 */
export function useCheckOrSelectCard(
  cardId: string,
  check: (checked: boolean) => void,
): (checked: boolean) => void {
  const atoms = useStore();
  return useStableCallback((checked: boolean) => {
    if (atoms.get(isMultiselectionAtom)) atoms.set(toggleCardSelectionAtom, cardId);
    else check(checked);
  });
}
