import type { ChildIds } from '../../../model/store/SyncStore';

/** Without archived cards and the cards of archived sections. */
export function getBoardCardsCount(
  boardId: string,
  boardsSectionIds: ChildIds,
  sectionsCardIds: ChildIds,
): number {
  let count = 0;
  for (const sectionId of boardsSectionIds.get(boardId) ?? [])
    count += sectionsCardIds.get(sectionId)?.size ?? 0;
  return count;
}
