import { atom } from 'jotai';
import { CardStatus } from '../../../model/enums/CardStatus';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createListAtom } from '../store/groupedAtoms';
import { sortMyDayEntries } from './StatusPositioning';

/** The entries of My Day in display order, except those whose task or card is missing or archived. */
export const myDayEntriesAtom = createListAtom((get) => {
  function hasObject({ referencedObjectId: id, referencedObjectType: type }: MyDayEntryRecord): boolean {
    if (type === MyDayReferencedObjectType.VELMO_CARD) {
      return get(cacheTaxonomy.card.byId(id))?.status === CardStatus.ACTIVE;
    }
    if (type === MyDayReferencedObjectType.VELMO_TASK) {
      const status = get(cacheTaxonomy.task.byId(id))?.status;
      return status === TaskStatus.UNCHECKED || status === TaskStatus.CHECKED;
    }
    return type === MyDayReferencedObjectType.EXTERNAL_CARD;
  }
  // Two devices may have added the same object. The service dismisses one of the entries at the next sync.
  const seen = new Set<string>();
  return sortMyDayEntries(get(cacheTaxonomy.myDayEntry.all).list).filter(
    (entry) => hasObject(entry) && !seen.has(entry.referencedObjectId) && seen.add(entry.referencedObjectId),
  );
});

/** The entries of My Day by the ID of their task or card. */
export const myDayEntriesByObjectIdAtom = atom(
  (get): ReadonlyMap<string, MyDayEntryRecord> =>
    new Map(get(myDayEntriesAtom).map((entry) => [entry.referencedObjectId, entry])),
);

export const openMyDayEntryCountAtom = atom(
  (get) => get(myDayEntriesAtom).filter(({ status }) => status === MyDayEntryStatus.UNCHECKED).length,
);
