import { partition } from 'es-toolkit';
import { MessageCircle, ShoppingBasket, Users } from 'lucide-react';
import { memo } from 'react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import { type BoardRecord, isBoardRecord } from '../../../../model/records/BoardRecord';
import type { GroceryBoardRecord } from '../../../../model/records/GroceryBoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncUpdateBoards } from '../../../data/boards/useSyncUpdateBoards';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncUpdateGroceryBoards } from '../../../data/grocery/useSyncUpdateGroceryBoards';
import type { SpaceBoard } from '../../../data/workspaces/useSyncSpaceBoards';
import type { UnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { Badge } from '../../../kit/indicators/Badge';
import { getBoardUrl, getGroceryBoardUrl } from '../../../navigation/routes/urls';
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
  boards: readonly SpaceBoard[];
  unreadBoards: UnreadBoards;
}

export function AppSidebarBoards({ spaceType, boards, unreadBoards }: AppSidebarBoardsProps) {
  const { search } = useLocation();
  const { selectedBoardId, selectedGroceryBoardId } = useRouteParams();
  const updateBoards = useSyncUpdateBoards();
  const updateGroceryBoards = useSyncUpdateGroceryBoards();
  const boardIds = new Set(boards.filter(isBoardRecord).map(({ id }) => id));
  const isShared = ({ members }: SpaceBoard) =>
    spaceType === WorkspaceTypeT.Family && Object.keys(members).length > 1;
  return (
    <AppSidebarGroupsItemsDraggable
      items={boards}
      onReposition={(edits) => {
        const [boardEdits, groceryEdits] = partition(edits, ({ id }) => boardIds.has(id));
        if (boardEdits.length > 0) updateBoards(boardEdits);
        if (groceryEdits.length > 0) updateGroceryBoards(groceryEdits);
      }}
    >
      {boards.map((board) =>
        isBoardRecord(board) ? (
          <BoardRow
            key={board.id}
            board={board}
            href={getBoardUrl(search, board.id)}
            isActive={board.id === selectedBoardId}
            isShared={isShared(board)}
            mentions={unreadBoards.get(board.id)}
          />
        ) : (
          <GroceryBoardRow
            key={board.id}
            board={board}
            isActive={board.id === selectedGroceryBoardId}
            isShared={isShared(board)}
          />
        ),
      )}
    </AppSidebarGroupsItemsDraggable>
  );
}

interface GroceryBoardRowProps {
  board: GroceryBoardRecord;
  isActive: boolean;
  isShared: boolean;
}

const GroceryBoardRow = memo(function GroceryBoardRow({ board, isActive, isShared }: GroceryBoardRowProps) {
  const analytics = useAnalytics();
  return (
    <AppSidebarSortableListItem
      id={board.id}
      href={getGroceryBoardUrl('', board.id)}
      title={board.name}
      icon={<ShoppingBasket aria-hidden />}
      isActive={isActive}
      isWide
      adornment={isShared && <SharedIcon />}
      onClick={() => analytics?.track('clicked_board')}
    />
  );
});

function SharedIcon() {
  const label = useI18n().formatMessage('AppSidebarBoards.shared');
  return <Users className="u-small-icon" role="img" aria-label={label} />;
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
      {isShared && <SharedIcon />}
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
