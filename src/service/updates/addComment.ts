import { membersOf } from '../boards/members';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { type ActivityItem, describeActivity } from './ActivityItem';
import { markUnread } from './activityRules';
import type { Update, UpdateLog } from './UpdateLog';

/** Adds the acting user's comment to a card, and notifies the card's owners and whoever is mentioned. */
export function addComment(
  updates: UpdateLog,
  changes: RecordChanges,
  card: StoredRecord,
  content: readonly ActivityItem[],
): Update {
  const mentioned = findMentioned(changes, card, content);
  const owners = card.data.owners as readonly string[];
  const actions = ['myday', 'comment'].map((type) => ({ type, payload: { card: card.id } }));
  for (const user of new Set([...mentioned, ...owners])) {
    if (user === changes.user) continue;
    const isImportant = mentioned.includes(user);
    const text = describeActivity(changes, isImportant ? ' mentioned you on ' : ' commented on ', card);
    updates.notify(changes, user, { text, quoteText: content, actions }, { isImportant, isChat: true });
  }
  markUnread(changes, card, mentioned);
  return updates.addToCard(changes, card, content, true);
}

function findMentioned(
  changes: RecordChanges,
  card: StoredRecord,
  content: readonly ActivityItem[],
): readonly string[] {
  const members = Object.keys(membersOf(changes.findByKey(card.scope)?.data ?? {}));
  const groups: Record<string, readonly string[]> = {
    everyone: members,
    assignees: card.data.owners as readonly string[],
  };
  const mentioned = content.flatMap(({ type, id = '' }) => {
    if (type === 'userGroup') return groups[id] ?? [];
    return type === 'user' ? [id] : [];
  });
  return members.filter((user) => user !== changes.user && mentioned.includes(user));
}
