import { CardStatus, SectionStatus } from '../kinds/enums';
import type { Service } from '../Service';
import { isRemoved } from '../storage/RecordChanges';
import { findArchivedWith } from './findArchivedWith';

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
