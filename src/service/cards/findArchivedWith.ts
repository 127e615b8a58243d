import { SectionStatus } from '../kinds/enums';
import { NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';

/** Returns the cards that were archived because their section was. */
export function findArchivedWith(
  changes: RecordChanges,
  section: StoredRecord,
  archivedAt: unknown,
): StoredRecord[] {
  return changes.removedChildrenOf(section, 'card').filter(({ stamps }) => {
    const [time, device] = stamps.status ?? [];
    // People archived their cards before. The service archived the others with the section or, if late, after it.
    return device === NO_DEVICE && Number(time) >= Number(archivedAt);
  });
}

/** Whether archiving the section, or restoring it if it is archived, does the same to some of its cards. */
export function changesCards(changes: RecordChanges, section: StoredRecord): boolean {
  const { status, statusUpdateTime } = section.data;
  const cards =
    status === SectionStatus.ARCHIVED
      ? findArchivedWith(changes, section, statusUpdateTime)
      : changes.childrenOf(section, 'card');
  return cards.length > 0;
}
