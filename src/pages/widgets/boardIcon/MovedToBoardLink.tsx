import { BareButton } from '../../kit/buttons/BareButton';
import { BoardName, type BoardNameProps } from './BoardName';
import './MovedToBoardLink.css';

interface MovedToBoardLinkProps extends BoardNameProps {
  onClick: () => void;
}

/** The name of the board in the toast that reports a move to it. A click opens the board. */
export function MovedToBoardLink({ board, onClick }: MovedToBoardLinkProps) {
  return (
    <BareButton className="MovedToBoardLink" onClick={onClick}>
      <BoardName board={board} />
    </BareButton>
  );
}
