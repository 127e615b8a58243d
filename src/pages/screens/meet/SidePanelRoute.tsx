/*
 * Joins the synced space names with the synced boards into one flat list of links. Following a
 * link opens the main stage path with the board id in the query, where `MainStageRoute` reads it
 * and redirects to the board. The choice thus travels in the URL alone, with no state shared
 * between the two pages.
 */
import { useId } from 'react';
import { Link } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { useSyncBoards } from '../../data/boards/useSyncBoards';
import { useSyncSpaceNames } from '../../data/workspaces/useSyncSpaceNames';
import { FixedHeightList } from '../../kit/lists/FixedHeightList';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { BoardEmoji } from '../../widgets/boardIcon/BoardName';
import { BOARD_QUERY_PARAM } from './BOARD_QUERY_PARAM';
import './SidePanelRoute.css';

const ROW_HEIGHT = 60;

/** Lets the user choose the board that everyone in the call sees. */
export function SidePanelRoute() {
  const { formatMessage } = useI18n();
  const titleId = useId();
  const spaceNames = useSyncSpaceNames();
  const { boards } = useSyncBoards();
  // Spaces keep the order of `spaceNames`, and boards are sorted by position within their space,
  // not across spaces. A space without an entry in `boards` adds no rows. Spreading into a new
  // array lets `sort` work without touching the synced collection.
  const rows = Array.from(spaceNames, ([spaceId, spaceName]) =>
    [...(boards.get(spaceId)?.values() ?? [])]
      .sort(Positioning2.comparePositionProperty)
      .map((board) => ({ board, spaceName })),
  ).flat();
  // `URLSearchParams` escapes the id, so 'spring/1' becomes `boardId=spring%2F1` and is read back
  // unchanged.
  return (
    <main className="SidePanelRoute" aria-labelledby={titleId}>
      <h1 id={titleId}>{formatMessage('_.boards.choose')}</h1>
      {rows.length === 0 && <p>{formatMessage('BrowseBoards.messages.no-board')}</p>}
      <FixedHeightList
        items={rows}
        rowHeight={ROW_HEIGHT}
        getKey={({ board }) => board.id}
        renderItem={({ board, spaceName }) => (
          <Link
            className="SidePanelRoute__board"
            to={`${ROUTES_PATHS.integrationGoogleMeetMain}?${new URLSearchParams({ [BOARD_QUERY_PARAM]: board.id })}`}
            data-private="lipsum"
          >
            <BoardEmoji board={board} />
            <strong className="u-cut" dir="auto">
              {board.name}
            </strong>
            <span className="u-cut" dir="auto">
              {spaceName}
            </span>
          </Link>
        )}
      />
    </main>
  );
}
