import type { Service } from '../Service';

/** Cards go to the archive with their section, and those that did come back with it. */
export function addSectionRules({ records }: Service): void {
  records.onChange('section', (changes, section, before) => {
    if (before.status === 0 && section.data.status === 1) {
      for (const card of changes.childrenOf(section, 'card')) changes.set(card, { status: 1 });
    } else if (before.status === 1 && section.data.status === 0) {
      for (const card of changes.removedChildrenOf(section, 'card')) {
        const [time, device] = card.stamps.status ?? [];
        // Nobody's push archived it, and it was at the same moment.
        if (device === 0 && time === before.statusUpdateTime) changes.set(card, { status: 0 });
      }
    }
  });
}
