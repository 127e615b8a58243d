import { CardStatus, SectionStatus } from '../kinds/enums';
import type { Service } from '../Service';
import { isRemoved, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';

/**
 * Archiving a section archives its cards, and whoever has not heard of it may still add some. Restoring the section
 * restores only the cards archived with it.
 */
export function addSectionRules({ records }: Service): void {
  records.onChange('section', (changes, section, before) => {
    if (before.status === SectionStatus.ACTIVE && section.data.status === SectionStatus.ARCHIVED) {
      for (const card of changes.childrenOf(section, 'card'))
        changes.set(card, { status: CardStatus.ARCHIVED });
    } else if (before.status === SectionStatus.ARCHIVED && section.data.status === SectionStatus.ACTIVE) {
      for (const card of findArchivedWith(changes, section, before.statusUpdateTime))
        changes.set(card, { status: CardStatus.ACTIVE });
    }
  });
  records.onChange('card', (changes, card) => {
    const section = changes.find('section', card.data.sectionId);
    if (card.data.status === CardStatus.ACTIVE && section && isRemoved(section))
      changes.set(card, { status: CardStatus.ARCHIVED });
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

function findArchivedWith(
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
