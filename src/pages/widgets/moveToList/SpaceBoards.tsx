import { Users } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { filterActiveBoards } from '../../data/boards/activeBoards';
import { useSpaceBoards } from '../../data/boards/useSpaceBoards';
import { useSyncQueryAll } from '../../data/store/useSyncQueryAll';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import { BoardEmoji } from '../boardIcon/BoardName';
import { PickerHeading } from './PickerHeading';
import { PickerRow } from './PickerRow';

interface SpaceBoardsProps {
  /** Without it, the boards of all workspaces are listed. */
  spaceId?: string | null | undefined;
  firstBoardId?: string | null | undefined;
  /** Shown at the end of each board's row. */
  icon?: ReactNode | ((boardId: string) => ReactNode);
  onSelect: (boardId: string) => void;
  /** Says why there is no board to choose. Leave it out below other choices. */
  explainsEmpty?: boolean;
}

/** Picker rows for the boards that the user can add a card to, under the names of their workspaces. */
export function SpaceBoards({ spaceId, firstBoardId, icon, onSelect, explainsEmpty }: SpaceBoardsProps) {
  const spaces = useSpaceBoards(spaceId, firstBoardId);
  if (explainsEmpty && spaces.length === 0) return <NoBoards />;
  return spaces.map(({ space, boards }) => (
    <Fragment key={space.id}>
      <PickerHeading icon={<Users className="u-small-icon" aria-hidden />}>{space.name}</PickerHeading>
      {boards.map((board) => (
        <PickerRow
          key={board.id}
          name={board.name}
          icon={<BoardEmoji board={board} />}
          accessory={typeof icon === 'function' ? icon(board.id) : icon}
          onClick={() => onSelect(board.id)}
        />
      ))}
    </Fragment>
  ));
}

/** Without a board that takes cards, there may still be some that the user can only view, or that have no section. */
function NoBoards() {
  const boards = [...filterActiveBoards(useSyncSpaces(), useSyncQueryAll('board')).values()];
  const isViewer = !boards.some(({ boardPermissions }) => boardPermissions.includes('edit_board'));
  const reason = isViewer ? '_.emailToBoard.notAllowed' : 'CalendarView.no-section';
  return (
    <ListMessage>
      <FormattedMessage id={boards.length > 0 ? reason : 'BrowseBoards.messages.no-board'} />
    </ListMessage>
  );
}
