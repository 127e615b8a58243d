import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { type DuplicateCard, useSyncDuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { tagSelectors } from '../../data/tags/tagSelectors';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { CardBarSettings, OpenCard } from './CardBar';

/** Returns the settings of the cards in a calendar or timeline of the board. `openCard` must be stable. */
export function useBoardCardSettings(
  board: BoardRecord,
  openCard: OpenCard,
  analyticsSource = 'board',
): CardBarSettings {
  const { id: boardId } = board;
  const analytics = useAnalytics();
  const { canEditCards: isEditable } = useTeamBoardPermissions(board);
  const possibleTags = useAtomValue(tagSelectors.byBoardId(boardId));
  const duplicate = useSyncDuplicateCard();
  const duplicateCard: DuplicateCard = useStableCallback(async (card, targetSectionId) => {
    const { id } = await duplicate(card, targetSectionId);
    analytics?.track('duplicate_card_created', {
      extra_str1: card.id,
      extra_str2: id,
      extra_str3: targetSectionId,
    });
  });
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
