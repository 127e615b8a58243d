/*
 * Builds new card records and applies edits to existing ones, returning the results for the caller
 * to store. Both ways end in `correctCardDates`: a new card has no earlier dates to compare, while
 * an edited one is compared with its state before the batch. `updateCard` changes a single record
 * and adds no date correction of its own.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { isCardNameValid } from '../../../model/cards/isCardNameValid';
import { CardStatus } from '../../../model/enums/CardStatus';
import { CardRecord } from '../../../model/records/CardRecord';
import { changeRecord, updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';
import { correctCardDates } from './correctCardDates';

type OptionalFields = 'note' | 'owners' | 'tags' | 'startDate' | 'dueDate' | 'userReminders' | 'recurrence';

export type NewCard = Pick<CardRecord, 'sectionId' | 'name'> & {
  readonly [Name in OptionalFields]?: CardRecord[Name] | undefined;
} & {
  /** The existing cards of the section. */
  readonly cards: Iterable<CardRecord>;
  /**
   * Without it the card gets a random ID.
   */
  readonly id?: string;
};

interface CardsUpdate {
  cards: ReadonlyMap<string, CardRecord>;
  updates: Iterable<RecordEdit<'card'>>;
  clientSyncCounter: number;
}

/** Creates a card positioned at the end of its section. Throws if the name is invalid. */
export function createCard({ cards, id = createGlobalModelId('uuid4'), ...fields }: NewCard): CardRecord {
  assertNameValid('createCard', fields.name, isCardNameValid);
  const { startDate = null, dueDate = null } = fields;
  // Cards that aren't active have no influence on the new position.
  const active = [...cards].filter(({ status }) => status === CardStatus.ACTIVE);
  // The corrected dates follow the given fields so that they replace them. A start date alone,
  // such as 2027-03-08, also becomes the due date.
  return CardRecord.create({
    ...fields,
    ...correctCardDates({ startDate, dueDate }, undefined),
    id,
    position: getLastPosition(active),
    dirty: 1,
    pendingInitialSync: true,
  });
}

export function updateCard(update: RecordUpdate<'card'>): CardRecord {
  return updateRecord('card', update);
}

/** Also corrects the other dates of a card when an edit makes them invalid. */
export function updateCards({ cards, ...batch }: CardsUpdate): { cards: Map<string, CardRecord> } {
  const rules = {
    caller: 'updateCards',
    noun: 'Card',
    update: updateCard,
    isFrozen: (card: CardRecord) => card.status === CardStatus.ARCHIVED,
    isNameValid: isCardNameValid,
  };
  const changed = updateRecords(rules, { records: cards, ...batch });
  for (const [id, card] of changed) {
    // The edits of the batch are already in `card`, so its dates are judged together and not one
    // edit at a time. Replacing the value of an existing key doesn't disturb the loop over the
    // map.
    const corrections = correctCardDates(card, cards.get(id));
    changed.set(id, changeRecord('card', card, corrections, batch.clientSyncCounter));
  }
  return { cards: changed };
}
