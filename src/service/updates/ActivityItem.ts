import { z } from 'zod';
import { text } from '../kinds/texts';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/** A segment of an update's text: either plain text or the name of an object that clients can link to. */
export const ActivityItem = z.object({
  type: z.enum([
    'text',
    'user',
    'userGroup',
    'card',
    'board',
    'section',
    'tag',
    'cardChecklist',
    'checklistItem',
    'cardAttachment',
  ]),
  id: z.string().optional(),
  text,
});
export type ActivityItem = z.output<typeof ActivityItem>;

type Named = StoredRecord & { readonly kind: ActivityItem['type'] };

/** Builds a sentence that starts with who or what makes the changes. Records in `parts` become links. */
export function describeActivity(
  changes: RecordChanges,
  ...parts: readonly (string | StoredRecord | null)[]
): ActivityItem[] {
  const actor = changes.source ? toItem(changes.source) : userItem(changes, changes.user ?? '');
  return [actor, ...parts.flatMap((part) => (part ? toItem(part) : []))];
}

/** Builds the sentence that introduces a comment where the comments of several cards are listed. */
export function describeComment(changes: RecordChanges, author: string, card: StoredRecord): ActivityItem[] {
  return [userItem(changes, author), ...[' commented on ', card].map(toItem)];
}

export function userItem(changes: RecordChanges, user: string): ActivityItem {
  const { name, email } = changes.find('user', user)?.data ?? {};
  return { type: 'user', id: user, text: String(name || email || user) };
}

export function toItem(part: string | StoredRecord): ActivityItem {
  if (typeof part === 'string') return { type: 'text', text: part };
  return { type: (part as Named).kind, id: part.id, text: String(part.data.name ?? part.data.displayName) };
}
