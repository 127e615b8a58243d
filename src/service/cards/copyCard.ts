import { randomUUID } from 'node:crypto';
import { pick } from 'es-toolkit';
import { membersOf } from '../boards/members';
import { CardStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/** The optional parts of a card to copy. The name and dates are always copied. */
export interface CopiedContent {
  readonly owners?: boolean | undefined;
  readonly tags?: boolean | undefined;
  readonly note?: boolean | undefined;
  readonly cardChecklist?: boolean | undefined;
  readonly cardAttachment?: boolean | undefined;
  readonly customFields?: boolean | undefined;
}

export const ALL_CONTENT: CopiedContent = {
  owners: true,
  tags: true,
  note: true,
  cardChecklist: true,
  cardAttachment: true,
  customFields: true,
};

/** Creates a copy of a card in the given section. Comments and time entries are not copied. */
export function copyCard(
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
  changed: RecordData,
  content: CopiedContent = ALL_CONTENT,
): StoredRecord {
  const copy = copyRecord(changes, card, section.scope, {
    ...adaptToBoard(changes, card, section.scope),
    ...(!content.owners && { owners: [] }),
    ...(!content.tags && { tags: [] }),
    ...(!content.note && { note: '' }),
    status: CardStatus.ACTIVE,
    sectionId: section.id,
    ...changed,
  });
  const cardId = copy.id;
  for (const checklist of content.cardChecklist ? changes.childrenOf(card, 'cardChecklist') : []) {
    const { id: checklistId } = copyRecord(changes, checklist, section.scope, { cardId });
    for (const item of changes.childrenOf(checklist, 'checklistItem')) {
      copyRecord(changes, item, section.scope, { checklistId });
    }
  }
  for (const attachment of content.cardAttachment ? changes.childrenOf(card, 'cardAttachment') : []) {
    copyRecord(changes, attachment, section.scope, { cardId });
  }
  // Custom fields belong to one board, so their values can't be copied to another.
  if (content.customFields && section.scope === card.scope) {
    for (const value of changes.childrenOf(card, 'customFieldValue')) {
      copyRecord(changes, value, section.scope, { cardId });
    }
  }
  return copy;
}

export function copyRecord(
  changes: RecordChanges,
  { kind, data }: StoredRecord,
  scope: string,
  changed: RecordData,
): StoredRecord {
  const values = pick(data, Object.keys(RECORD_KINDS[kind].fields));
  return changes.create(kind, randomUUID(), scope, { ...values, creationDate: null, ...changed });
}

/**
 * Returns the fields to override when a card goes to another board: only tags with the same name there and
 * owners who are members there are kept, and the recurrence rule is dropped.
 */
export function adaptToBoard(
  changes: RecordChanges,
  { scope, data }: StoredRecord,
  board: string,
): RecordData {
  if (board === scope) return {};
  const names = (data.tags as string[]).map((id) => changes.find('tag', id)?.data.name);
  const tags = changes.inScope(board, 'tag').filter((tag) => names.includes(tag.data.name));
  const members = membersOf(changes.findByKey(board)?.data ?? {});
  return {
    tags: tags.map(({ id }) => id),
    owners: (data.owners as string[]).filter((owner) => members[owner]),
    recurrence: null,
  };
}
