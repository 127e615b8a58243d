import type { Service } from '../Service';
import { isRemoved } from '../storage/RecordChanges';

/** Deleting a tag removes it from all cards, which would otherwise not count as untagged. */
export function addTagRules({ records }: Service): void {
  records.onChange('tag', (changes, tag, before) => {
    if (!isRemoved(tag) || isRemoved({ ...tag, data: before })) return;
    for (const card of changes.inScope(tag.scope, 'card')) {
      changes.set(card, { tags: (card.data.tags as string[]).filter((other) => other !== tag.id) });
    }
  });
}
