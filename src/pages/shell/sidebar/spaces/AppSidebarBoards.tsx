import { MessageCircle, Users } from 'lucide-react';
import { memo } from 'react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncUpdateBoards } from '../../../data/boards/useSyncUpdateBoards';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import type { UnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { Badge } from '../../../kit/indicators/Badge';
import { getBoardUrl } from '../../../navigation/routes/urls';
import { useRouteParams } from '../../../navigation/routes/useRouteParams';
import { SvgBoardMiniicon } from '../../../widgets/boardIcon/BoardIcon';
import {
  AppSidebarGroupsItemsDraggable,
  AppSidebarSortableListItem,
} from '../AppSidebarGroupsItemsDraggable';
import './AppSidebarBoards.css';

interface AppSidebarBoardsProps {
  spaceType: WorkspaceTypeT;
  /** Sorted by position. */
  boards: readonly BoardRecord[];
  unreadBoards: UnreadBoards;
}

export function AppSidebarBoards({ spaceType, boards, unreadBoards }: AppSidebarBoardsProps) {
  const { search } = useLocation();
  const { selectedBoardId } = useRouteParams();
  const updateBoards = useSyncUpdateBoards();
  return (
    <AppSidebarGroupsItemsDraggable items={boards} onReposition={updateBoards}>
      {boards.map((board) => (
        <BoardRow
          key={board.id}
          board={board}
          href={getBoardUrl(search, board.id)}
          isActive={board.id === selectedBoardId}
          isShared={spaceType === WorkspaceTypeT.Family && Object.keys(board.members).length > 1}
          mentions={unreadBoards.get(board.id)}
        />
      ))}
    </AppSidebarGroupsItemsDraggable>
  );
}

interface BoardRowProps {
  board: BoardRecord;
  href: string;
  isActive: boolean;
  isShared: boolean;
  /** Undefined if the board has nothing unread. */
  mentions: number | undefined;
}

const BoardRow = memo(function BoardRow({ board, href, isActive, isShared, mentions }: BoardRowProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // All members of a board share its position, so moving it is an edit.
  const { canUserEditBoard } = useTeamBoardPermissions(board);
  const marks = (isShared || mentions !== undefined) && (
    <>
      {isShared && (
        <Users className="u-small-icon" role="img" aria-label={formatMessage('AppSidebarBoards.shared')} />
      )}
      {mentions === 0 && (
        <MessageCircle
          className="u-small-icon rtl-mirror-icon"
          role="img"
          aria-label={formatMessage('_.filters.unread')}
        />
      )}
      {!!mentions && (
        <span
          className="AppSidebarBoards__mentions"
          role="img"
          aria-label={formatMessage('AppSidebarBoards.unreadMentions', { count: mentions })}
        >
          <Badge count={mentions} isActive />
        </span>
      )}
    </>
  );
  return (
    <AppSidebarSortableListItem
      id={board.id}
      isFixed={!canUserEditBoard}
      href={href}
      title={board.name}
      icon={board.emoji ? <span aria-hidden>{board.emoji}</span> : <SvgBoardMiniicon />}
      isPrivate={board.isPrivate}
      isActive={isActive}
      isWide
      adornment={marks}
      onClick={() => analytics?.track('clicked_board')}
    />
  );
});
