import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createTag } from './tagUpdates';

type Values = Pick<TeamsTagRecord, 'boardId' | 'name' | 'color'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const boardTags = new Map([...store.tag].filter(([, { boardId }]) => boardId === values.boardId));
  const record = createTag({ ...values, boardTags });
  return [record, { tag: [record] }] as const;
}

/** Makes a tag behind the board's others. It throws for a name that can't be. */
export function useSyncCreateTag(): (values: Values) => TeamsTagRecord {
  return useStoreCreator(create);
}
