import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { TeamsTagStatus } from '../../../model/enums/TeamsTagStatus';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { fetchSyncHttpDeleteBoardTag } from '../cards/cardRequests';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { tagSelectors } from './tagSelectors';
import { updateTags } from './tagUpdates';
import { useSyncCreateTag } from './useSyncCreateTag';
import { useSyncUpdateTags } from './useSyncUpdateTags';

type TagValues = Pick<TeamsTagRecord, 'name' | 'color'>;

/** The tag is archived locally even if the request fails, so that the next sync removes it. */
async function deleteBoardTag({ authToken, read, update }: ServiceAccess, id: string): Promise<void> {
  try {
    await fetchSyncHttpDeleteBoardTag(authToken, id);
  } finally {
    const { tag: tags, clientSyncCounter } = read();
    // A sync may have removed the tag before the response arrived.
    if (tags.has(id)) {
      const updates = [{ id, key: 'status', value: TeamsTagStatus.ARCHIVED }] as const;
      update({ tag: [...updateTags({ tags, updates, clientSyncCounter }).tags.values()] });
    }
  }
}

/** Returns a board's tags, sorted by position, and the operations on them. */
export function useSyncTags(boardId: string | null | undefined) {
  const sortedTagsList = useAtomValue(tagSelectors.byBoardId(boardId));
  const create = useSyncCreateTag();
  const update = useSyncUpdateTags();
  const deleteTag = useServiceOperation(deleteBoardTag);
  return useMemo(
    () => ({
      sortedTagsList,
      /** Returns the new tag's ID. Throws if the name is invalid. */
      createTag({ name, color }: TagValues): string {
        if (!boardId) throw new Error('createTag(): a board ID is required');
        return create({ boardId, name, color }).id;
      },
      setTagColor(id: string, color: string): void {
        update([{ id, key: 'color', value: color }]);
      },
      deleteTag,
    }),
    [sortedTagsList, boardId, create, update, deleteTag],
  );
}
