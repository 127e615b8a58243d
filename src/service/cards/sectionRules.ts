import { CardStatus, SectionStatus } from '../kinds/enums';
import type { Service } from '../Service';
import { NO_DEVICE } from '../storage/RecordChanges';

/** Archiving a section archives its cards. Restoring the section restores only the cards archived with it. */
export function addSectionRules({ records }: Service): void {
  records.onChange('section', (changes, section, before) => {
    if (before.status === SectionStatus.ACTIVE && section.data.status === SectionStatus.ARCHIVED) {
      for (const card of changes.childrenOf(section, 'card'))
        changes.set(card, { status: CardStatus.ARCHIVED });
    } else if (before.status === SectionStatus.ARCHIVED && section.data.status === SectionStatus.ACTIVE) {
      for (const card of changes.removedChildrenOf(section, 'card')) {
        const [time, device] = card.stamps.status ?? [];
        // The card was archived with the section if the service changed both statuses in one transaction.
        if (device === NO_DEVICE && time === before.statusUpdateTime)
          changes.set(card, { status: CardStatus.ACTIVE });
      }
    }
  });
}
