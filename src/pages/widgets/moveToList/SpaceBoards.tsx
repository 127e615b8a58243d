import { Users } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { useSpaceBoards } from '../../data/boards/useSpaceBoards';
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
}

/** Picker rows for the boards that the user can add a card to, under the names of their workspaces. */
export function SpaceBoards({ spaceId, firstBoardId, icon, onSelect }: SpaceBoardsProps) {
  return useSpaceBoards(spaceId, firstBoardId).map(({ space, boards }) => (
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
