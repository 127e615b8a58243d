import type { Service } from '../Service';
import { isDeleted, isRemoved } from '../storage/RecordChanges';

/** A deleted tag is on no card, because such a card would not count as untagged either. */
export function addTagRules({ records }: Service): void {
  records.onChange('tag', (changes, tag, before) => {
    if (!isRemoved(tag) || isRemoved({ ...tag, data: before })) return;
    for (const card of changes.allInScope(tag.scope, 'card')) {
      // If the card has moved to another board, a late push for it is compared with its last tags here.
      if (isDeleted(card)) continue;
      changes.set(card, { tags: (card.data.tags as string[]).filter((other) => other !== tag.id) });
    }
  });
  records.onChange('card', (changes, card, before) => {
    if (card.data.tags === before.tags) return;
    const isTagDeleted = (id: string) => {
      const tag = changes.find('tag', id);
      return tag !== null && isRemoved(tag);
    };
    changes.set(card, { tags: (card.data.tags as string[]).filter((id) => !isTagDeleted(id)) });
  });
}
