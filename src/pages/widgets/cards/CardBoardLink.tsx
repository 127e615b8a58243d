import type { ReactNode } from 'react';
import { Link, useLocation } from 'react-router';
import { getBoardUrl } from '../../navigation/routes/urls';
import './CardBoardLink.css';

interface CardBoardLinkProps {
  boardId: string;
  /** Whether the tile that contains the link is the tab stop of its column. */
  isTabStop: boolean;
  children: ReactNode;
}

/** The link to a card's board, on the tiles of views that mix the cards of several boards. */
export function CardBoardLink({ boardId, isTabStop, children }: CardBoardLinkProps) {
  const { search } = useLocation();
  return (
    <Link
      className="CardBoardLink"
      to={getBoardUrl(search, boardId)}
      draggable={false}
      tabIndex={isTabStop ? undefined : -1}
      data-private="lipsum"
      onClick={(event) => event.stopPropagation()}
    >
      {children}
    </Link>
  );
}
