/*
 * Gathers what the cards of one board share, combining the caller's functions with the board's
 * tags and the user's permission to edit, into a single memoized object.
 */
import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import type { DuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { tagSelectors } from '../../data/tags/tagSelectors';
import type { CardBarSettings, OpenCard } from './CardBar';

/** Returns the settings of the cards in a calendar or timeline of the board. The functions must be stable. */
export function useBoardCardSettings(
  board: BoardRecord,
  openCard: OpenCard,
  duplicateCard: DuplicateCard,
  analyticsSource = 'board',
): CardBarSettings {
  const { id: boardId } = board;
  const { canEditCards: isEditable } = useTeamBoardPermissions(board);
  const possibleTags = useAtomValue(tagSelectors.byBoardId(boardId));
  // Every field is a dependency, so an inline `openCard` or `duplicateCard` would produce a new
  // object on each render and defeat the memo of `CardBar`. Without the permission to edit,
  // `duplicateCard` is withheld.
  return useMemo(
    () => ({
      boardId,
      isEditable,
      possibleTags,
      analyticsSource,
      openCard,
      duplicateCard: isEditable ? duplicateCard : undefined,
    }),
    [boardId, isEditable, possibleTags, analyticsSource, openCard, duplicateCard],
  );
}
