/*
 * Looks up the records around a card and passes their names, from the widest to the narrowest, to
 * the shared breadcrumbs. A record that isn't found leaves its name undefined, and without a board
 * there is no link.
 */
import { Users } from 'lucide-react';
import { useLocation } from 'react-router';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { getBoardUrl } from '../../../navigation/routes/urls';
import { PaneBreadcrumbs } from '../../paneFields/PaneBreadcrumbs';

/** Names a card's workspace, board and section, and links to the board. */
export function CardBreadcrumbs({
  boardId,
  sectionId,
}: {
  boardId: string | null;
  sectionId: string | null;
}) {
  const { search } = useLocation();
  const section = useSyncQueryModelById('section', sectionId);
  const board = useSyncQueryModelById('board', boardId);
  // The workspace is reached through the board, so without a board it is missing too.
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  return (
    <PaneBreadcrumbs
      icon={<Users className="u-small-icon" aria-hidden />}
      text={[space?.name, board?.name, section?.name]}
      link={board ? getBoardUrl(search, board.id) : undefined}
    />
  );
}
