import { useAtom, useSetAtom } from 'jotai';
import { useLayoutEffect } from 'react';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { isMultiselectionAtom, toggleCardSelectionAtom } from './cardSelectionAtoms';

export function canSelectCardsInView(viewType: BoardViewType): boolean {
  return viewType === BoardViewType.Kanban || viewType === BoardViewType.Table;
}

/**
 * Returns the selection mode of a board page. The mode ends when the user leaves the board, or switches to a
 * view in which cards can't be selected.
 */
export function useSyncCardsMultiselection(boardId: string, viewType: BoardViewType) {
  const [isMultiselection, setIsMultiselection] = useAtom(isMultiselectionAtom);
  const toggleCardSelection = useSetAtom(toggleCardSelectionAtom);
  const isUnavailable = isMultiselection && !canSelectCardsInView(viewType);

  // biome-ignore lint/correctness/useExhaustiveDependencies: opening another board ends the mode.
  useLayoutEffect(() => () => setIsMultiselection(false), [boardId, setIsMultiselection]);
  useLayoutEffect(() => {
    if (isUnavailable) setIsMultiselection(false);
  }, [isUnavailable, setIsMultiselection]);

  return { isMultiselection, setIsMultiselection, toggleCardSelection };
}
