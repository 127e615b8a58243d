import type { SectionRecord } from '../../../model/records/SectionRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { createSection } from './sectionUpdates';

type Values = Pick<SectionRecord, 'boardId' | 'name'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const record = createSection({
    ...values,
    sections: getChildren(store.boardsSectionIds, values.boardId, store.section),
  });
  return [record, { section: [record] }] as const;
}

/** The section is added at the end of its board. The returned function throws if the name is invalid. */
export function useSyncCreateSection(): (values: Values) => SectionRecord {
  return useStoreCreator(create);
}
