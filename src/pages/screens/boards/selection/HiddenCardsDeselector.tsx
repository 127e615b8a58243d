import { difference } from 'es-toolkit';
import { useAtomValue, useSetAtom } from 'jotai';
import { useLayoutEffect } from 'react';
import { CardStatus } from '../../../../model/enums/CardStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import {
  deselectCardsAtom,
  selectedCardsAtom,
  selectionAtom,
} from '../../../data/cardSelection/cardSelectionAtoms';
import { useFilteredBoard } from '../useFilteredBoard';

/**
 * Deselects cards that leave the view, so that no action changes or archives cards that the user doesn't see. Another
 * member may also delete them or move them to another board.
 */
export function HiddenCardsDeselector({ boardId }: { boardId: string }) {
  const { filter, sections } = useFilteredBoard(boardId);
  const selection = useAtomValue(selectionAtom);
  const selected = useAtomValue(selectedCardsAtom);
  const deselect = useSetAtom(deselectCardsAtom);
  useLayoutEffect(() => {
    const sectionIds = new Set(sections.map(({ id }) => id));
    const isHidden = (card: CardRecord) =>
      card.status !== CardStatus.ACTIVE || !sectionIds.has(card.sectionId) || filter?.(card) === false;
    const visible = selected.filter((card) => !isHidden(card)).map(({ id }) => id);
    const hidden = difference([...selection], visible);
    if (hidden.length > 0) deselect(hidden);
  }, [selection, selected, filter, sections, deselect]);
  return null;
}
