import { randomUUID } from 'node:crypto';
import { pick } from 'es-toolkit';
import { withoutStrangers } from '../boards/members';
import { CardStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { copyCustomValues } from './copyCustomValues';
import { Recurrence } from './recurrence';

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

/** The values in which a copy differs from its original. Its ID is random by default. */
type ChangedValues = RecordData & { readonly id?: string | undefined };

/** Creates a copy of a card in the given section. Comments and time entries are not copied. */
export function copyCard(
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
  changed: ChangedValues,
  content: CopiedContent = ALL_CONTENT,
): StoredRecord {
  const copy = copyRecord(changes, card, section.scope, {
    ...adaptToBoard(changes, card, section.scope),
    recurrence: adaptRecurrence(changes, card, section),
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
    // Clients sort attachments by this date.
    const { creationDate } = attachment.data;
    copyRecord(changes, attachment, section.scope, { cardId, creationDate });
  }
  if (content.customFields) copyCustomValues(changes, card, copy);
  return copy;
}

export function copyRecord(
  changes: RecordChanges,
  { kind, data }: StoredRecord,
  scope: string,
  { id = randomUUID(), ...changed }: ChangedValues,
): StoredRecord {
  const values = pick(data, Object.keys(RECORD_KINDS[kind].fields));
  return changes.create(kind, id, scope, { ...values, creationDate: null, ...changed });
}

/**
 * Returns the fields to override when a card goes to another board: only tags with the same name there and
 * owners who are members there are kept.
 */
export function adaptToBoard(
  changes: RecordChanges,
  { scope, data }: StoredRecord,
  board: string,
): RecordData {
  if (board === scope) return {};
  return {
    tags: findSameNamed(changes, 'tag', data.tags as string[], board),
    owners: withoutStrangers(data.owners, changes.findByKey(board)),
  };
}

/** Returns the IDs of the board's tags or sections with one of the given names. */
export function findByNames(
  changes: RecordChanges,
  kind: 'tag' | 'section',
  names: readonly unknown[],
  board: string,
): string[] {
  const records = changes.inScope(board, kind);
  return records.filter(({ data }) => names.includes(data.name)).map(({ id }) => id);
}

/**
 * Returns the recurrence rule for a card that goes to the given section. On another board, a trigger that has
 * no tag or section of the same name becomes the completion of the card.
 */
export function adaptRecurrence(
  changes: RecordChanges,
  { scope, data }: StoredRecord,
  section: StoredRecord,
): unknown {
  if (section.scope === scope) return data.recurrence;
  const rule = Recurrence.safeParse(data.recurrence);
  if (!rule.success) return null;
  return {
    ...rule.data,
    createInSection: section.id,
    trigger: adaptTrigger(changes, rule.data.trigger, section.scope),
  };
}

function adaptTrigger(
  changes: RecordChanges,
  trigger: Recurrence['trigger'],
  board: string,
): Recurrence['trigger'] {
  if (trigger.type === 'card_tag_added') {
    const tagId = findSameNamed(changes, 'tag', trigger.tagId, board);
    return tagId.length > 0 ? { ...trigger, tagId } : { type: 'card_checked' };
  }
  if (trigger.type === 'card_moved_sections') {
    const sectionId = findSameNamed(changes, 'section', trigger.sectionId, board);
    return sectionId.length > 0 ? { ...trigger, sectionId } : { type: 'card_checked' };
  }
  return trigger;
}

export function findSameNamed(
  changes: RecordChanges,
  kind: 'tag' | 'section',
  ids: readonly string[],
  board: string,
): string[] {
  const names = ids.map((id) => changes.find(kind, id)?.data.name);
  return findByNames(changes, kind, names, board);
}
