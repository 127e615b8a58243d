/*
 * Finds the board of a card and then the board's space, and combines the user's board permissions
 * with the type of that space.
 */
import { useAtomValue } from 'jotai';
import { WorkspaceTypeT } from '../../../model/enums/WorkspaceTypeT';
import { boardSelectors } from '../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { spaceSelectors } from '../../data/workspaces/spaceSelectors';

/** Whether the user may track time on the card. Family workspaces don't have time tracking. */
export function useCanTrackTime(cardId: string): boolean {
  const board = useSyncQueryModelById('board', useAtomValue(boardSelectors.idByCardId(cardId)));
  const space = useAtomValue(spaceSelectors.byBoardId(board?.id ?? null));
  const { canTrackTime } = useTeamBoardPermissions(board);
  // While the space isn't known, `space` is null and the answer is false, so time tracking stays
  // hidden.
  return canTrackTime && space !== null && space.spaceType !== WorkspaceTypeT.Family;
}
