import { CardStatus, SectionStatus } from '../kinds/enums';
import type { Service } from '../Service';
import { NO_DEVICE } from '../storage/RecordChanges';

/** Cards go to the archive with their section, and those that did come back with it. */
export function addSectionRules({ records }: Service): void {
  records.onChange('section', (changes, section, before) => {
    if (before.status === SectionStatus.ACTIVE && section.data.status === SectionStatus.ARCHIVED) {
      for (const card of changes.childrenOf(section, 'card'))
        changes.set(card, { status: CardStatus.ARCHIVED });
    } else if (before.status === SectionStatus.ARCHIVED && section.data.status === SectionStatus.ACTIVE) {
      for (const card of changes.removedChildrenOf(section, 'card')) {
        const [time, device] = card.stamps.status ?? [];
        // Nobody's push archived it, and it was at the same moment.
        if (device === NO_DEVICE && time === before.statusUpdateTime)
          changes.set(card, { status: CardStatus.ACTIVE });
      }
    }
  });
}
