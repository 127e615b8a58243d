import { useAtomValue, useSetAtom } from 'jotai';
import { useLayoutEffect } from 'react';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { selectedCardsAtom, toggleCardSelectionAtom } from '../../../data/cardSelection/cardSelectionAtoms';
import { useFilteredBoard } from '../useFilteredBoard';

/** Deselects cards that leave the view, so that no action changes or archives cards that the user doesn't see. */
export function HiddenCardsDeselector({ boardId }: { boardId: string }) {
  const { filter, sections } = useFilteredBoard(boardId);
  const selected = useAtomValue(selectedCardsAtom);
  const toggle = useSetAtom(toggleCardSelectionAtom);
  useLayoutEffect(() => {
    const sectionIds = new Set(sections.map(({ id }) => id));
    for (const card of selected) {
      const isShown = card.status === CardStatus.ACTIVE && sectionIds.has(card.sectionId);
      if (!isShown || filter?.(card) === false) toggle(card.id);
    }
  }, [selected, filter, sections, toggle]);
  return null;
}
