import type { BoardRecord } from '../../../model/records/BoardRecord';
import { BoardIcon } from './BoardIcon';
import './BoardName.css';

/** The board's emoji, or the board symbol if it has none. */
export function BoardEmoji({ board: { emoji } }: { board: Pick<BoardRecord, 'emoji'> }) {
  return (
    <span className="BoardEmoji" aria-hidden>
      {emoji || <BoardIcon />}
    </span>
  );
}

export interface BoardNameProps {
  board: Pick<BoardRecord, 'emoji' | 'name'>;
}

/** The board's emoji and name, for use inside a sentence. */
export function BoardName({ board }: BoardNameProps) {
  return (
    <span className="BoardName">
      <BoardEmoji board={board} />
      <bdi data-private="lipsum">{board.name}</bdi>
    </span>
  );
}
