import type { Ref } from 'react';
import { useSyncCompletedCards } from '../../../data/cards/useSyncCompletedCards';
import { ClearCompletedCards } from '../../../widgets/toolbar/ClearCompletedCards';

/** Offers to archive all completed cards of the board, including those that the filter hides. */
export function ClearCompletedBoardCards({ boardId, ref }: { boardId: string; ref: Ref<HTMLDivElement> }) {
  return <ClearCompletedCards ref={ref} cardIds={[...useSyncCompletedCards(boardId).keys()]} />;
}
