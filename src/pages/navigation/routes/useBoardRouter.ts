import { useMemo } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { useRouterSelectBoard } from './navigationHooks';
import { useRouteParams } from './useRouteParams';

/** A popover, dialog or drawer of the board page that has a path of its own. */
export type BoardPane = 'members' | 'tags' | 'sections' | 'archive' | 'automations' | 'activity';

/** Returns which pane of the current board is open, and functions that open and close one. Filters stay. */
export function useBoardRouter() {
  const params = useRouteParams();
  const selectBoard = useRouterSelectBoard();
  const isOpen: Record<BoardPane, boolean> = {
    members: params.isBoardMembers,
    tags: params.isBoardTags,
    sections: params.isSections,
    archive: params.isArchive,
    automations: params.isBoardAutomations,
    activity: !!params.selectedBoardActivityId,
  };
  const openPane = (Object.keys(isOpen) as BoardPane[]).find((pane) => isOpen[pane]) ?? null;

  const togglePane = useStableCallback((pane: BoardPane) => {
    if (!params.selectedBoardId) return;
    // The pane may still be loading, and the second half of a double click would close it again.
    ignoreDoubleClick();
    const options = { [pane === 'activity' ? 'activityId' : pane]: !isOpen[pane] };
    selectBoard(params.selectedBoardId, { ...options, preserveFilters: true });
  });
  /** Does nothing if the pane has already been closed or replaced by another. */
  const closePane = useStableCallback((pane: BoardPane) => {
    if (isOpen[pane]) togglePane(pane);
  });
  return useMemo(() => ({ openPane, togglePane, closePane }), [openPane, togglePane, closePane]);
}
