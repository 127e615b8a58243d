import { useAtomValue, useSetAtom } from 'jotai';
import { useLayoutEffect } from 'react';
import { CardStatus } from '../../../../model/enums/CardStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { deselectCardsAtom, selectedCardsAtom } from '../../../data/cardSelection/cardSelectionAtoms';
import { useFilteredBoard } from '../useFilteredBoard';

/** Deselects cards that leave the view, so that no action changes or archives cards that the user doesn't see. */
export function HiddenCardsDeselector({ boardId }: { boardId: string }) {
  const { filter, sections } = useFilteredBoard(boardId);
  const selected = useAtomValue(selectedCardsAtom);
  const deselect = useSetAtom(deselectCardsAtom);
  useLayoutEffect(() => {
    const sectionIds = new Set(sections.map(({ id }) => id));
    const isHidden = (card: CardRecord) =>
      card.status !== CardStatus.ACTIVE || !sectionIds.has(card.sectionId) || filter?.(card) === false;
    const hidden = selected.filter(isHidden);
    if (hidden.length > 0) deselect(hidden.map(({ id }) => id));
  }, [selected, filter, sections, deselect]);
  return null;
}
