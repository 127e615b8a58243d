/*
 * Narrows the tags of all boards to one board's unarchived tags, in a new map that keeps the same
 * keys.
 */
import { TeamsTagStatus } from '../../../model/enums/TeamsTagStatus';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';

export function getActiveTagsForBoard(
  tags: ReadonlyMap<string, TeamsTagRecord>,
  boardId: string,
): Map<string, TeamsTagRecord> {
  return new Map(
    [...tags].filter(([, tag]) => tag.boardId === boardId && tag.status !== TeamsTagStatus.ARCHIVED),
  );
}
