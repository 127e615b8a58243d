import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { CardStatus } from '../../../model/enums/CardStatus';
import { CardRecord } from '../../../model/records/CardRecord';
import { isCardNameValid } from '../../../model/utils/isCardNameValid';
import { updateRecord } from './changeRecord';
import { getLastPosition } from './getLastPosition';
import { assertNameValid } from './nameRules';
import type { RecordEdit, RecordUpdate } from './RecordEdit';
import { updateRecords } from './updateRecords';

type OptionalFields = 'note' | 'owners' | 'tags' | 'startDate' | 'dueDate' | 'userReminders' | 'recurrence';

export type NewCard = Pick<CardRecord, 'sectionId' | 'name'> & {
  readonly [Name in OptionalFields]?: CardRecord[Name] | undefined;
} & {
  /** Those of the section. */
  readonly cards: Iterable<CardRecord>;
  readonly id?: string;
};

interface CardsUpdate {
  cards: ReadonlyMap<string, CardRecord>;
  updates: Iterable<RecordEdit<'card'>>;
  clientSyncCounter: number;
}

/** A new card at the end of its section. */
export function createCard({ cards, id = createGlobalModelId('uuid4'), ...fields }: NewCard): CardRecord {
  assertNameValid('createCard', fields.name, isCardNameValid);
  const active = [...cards].filter(({ status }) => status === CardStatus.ACTIVE);
  return CardRecord.create({
    ...fields,
    id,
    position: getLastPosition(active),
    dirty: 1,
    pendingInitialSync: true,
  });
}

export function updateCard(update: RecordUpdate<'card'>): CardRecord {
  return updateRecord('card', update);
}

export function updateCards({ cards, ...batch }: CardsUpdate): { cards: Map<string, CardRecord> } {
  const rules = {
    caller: 'updateCards',
    noun: 'Card',
    update: updateCard,
    isFrozen: (card: CardRecord) => card.status === CardStatus.ARCHIVED,
    isNameValid: isCardNameValid,
  };
  return { cards: updateRecords(rules, { records: cards, ...batch }) };
}
