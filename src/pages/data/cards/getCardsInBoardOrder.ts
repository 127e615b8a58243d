import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { compareSiblings } from '../updates/compareSiblings';

/** Returns those of the cards that exist, section by section and from top to bottom. */
export function getCardsInBoardOrder(store: SyncStoreSnapshot, cardIds: Iterable<string>): CardRecord[] {
  return [...cardIds]
    .flatMap((id) => store.card.get(id) ?? [])
    .sort((a, b) => {
      const [sectionA, sectionB] = [store.section.get(a.sectionId), store.section.get(b.sectionId)];
      if (sectionA === sectionB || !sectionA || !sectionB) return compareSiblings(a, b);
      return compareSiblings(sectionA, sectionB);
    });
}
