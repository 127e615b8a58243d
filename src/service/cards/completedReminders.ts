import { membersOf } from '../boards/members';
import type { RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

type Reminders = Pick<RecordData, 'userReminders'>;

/** The reminders that each user had on a card before they completed it. */
function openCompletedReminders({ database }: Service): DocumentStore<Reminders> {
  return new DocumentStore(database, 'seriesReminders');
}

/**
 * A client that completes a card removes its user's reminders. They are kept until somebody reopens the card, and for the
 * next card of a series, which may be created only later.
 */
export function addCompletedReminders(service: Service): void {
  service.records.onChange('card', (changes, card, before) => {
    const { user } = changes;
    if (user !== null && before.isChecked === false && card.data.isChecked === true) {
      const { userReminders } = changes.formerPersonalOf(user, card);
      if (userReminders)
        openCompletedReminders(service).save(card.scope, `${card.id} ${user}`, { userReminders });
    }
    if (before.isChecked !== true || card.data.isChecked === true) return;
    for (const member of Object.keys(membersOf(changes.findByKey(card.scope)?.data ?? {}))) {
      const kept = findCompletedReminders(service, changes, card, member);
      // An empty list was chosen by the user.
      if (kept && changes.personalOf(member, card).data.userReminders === null)
        changes.setPersonal(member, card, kept);
    }
  });
}

/** Also finds those from before the card moved to its present board. */
export function findCompletedReminders(
  service: Service,
  changes: RecordChanges,
  card: StoredRecord,
  user: string,
): Reminders | undefined {
  return [card, ...service.movedCards.findFormers(changes, card)]
    .map(({ id }) => openCompletedReminders(service).find(`${id} ${user}`)?.data)
    .find(Boolean);
}
