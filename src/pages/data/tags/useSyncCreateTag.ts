import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { getActiveTagsForBoard } from './getActiveTagsForBoard';
import { createTag } from './tagUpdates';

type Values = Pick<TeamsTagRecord, 'boardId' | 'name' | 'color'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const boardTags = getActiveTagsForBoard(store.tag, values.boardId);
  const record = createTag({ ...values, boardTags });
  return [record, { tag: [record] }] as const;
}

/** The tag is added after the board's other tags. The returned function throws if the name is invalid. */
export function useSyncCreateTag(): (values: Values) => TeamsTagRecord {
  return useStoreCreator(create);
}
