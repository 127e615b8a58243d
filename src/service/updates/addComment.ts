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
  id?: string,
): Update {
  const members = Object.keys(membersOf(changes.findByKey(card.scope)?.data ?? {}));
  const owners = card.data.owners as readonly string[];
  const mentioned = findMentioned(content, { everyone: members, assignees: owners });
  const actions = ['myday', 'comment'].map((type) => ({ type, payload: { card: card.id } }));
  // An owner or a mentioned person may have left the board, and must not read its comments.
  for (const user of members) {
    if (user === changes.user || !(mentioned.has(user) || owners.includes(user))) continue;
    const isImportant = mentioned.has(user);
    const text = describeActivity(changes, isImportant ? ' mentioned you on ' : ' commented on ', card);
    updates.notify(changes, user, { text, quoteText: content, actions }, { isImportant, isChat: true });
  }
  markUnread(changes, card, mentioned);
  return updates.addToCard(changes, card, content, { isChat: true, id });
}

function findMentioned(
  content: readonly ActivityItem[],
  groups: Readonly<Record<string, readonly string[]>>,
): ReadonlySet<string> {
  const mentioned = content.flatMap(({ type, id = '' }) => {
    if (type === 'userGroup') return groups[id] ?? [];
    return type === 'user' ? [id] : [];
  });
  return new Set(mentioned);
}
