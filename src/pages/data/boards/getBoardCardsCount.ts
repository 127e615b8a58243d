import type { ChildIds } from '../../../model/store/SyncStore';

/** Excludes archived cards and cards in archived sections. */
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
