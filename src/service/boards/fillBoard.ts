/*
 * Turns a nested description of a board into single records, each with a random ID. Tags and
 * custom fields come first, since cards and table columns name them and the names have to be
 * replaced by IDs; then each section is created before its cards, and each card before what hangs
 * on it. The board needs its members beforehand, because owners who aren't among them are left
 * out.
 */
import { randomUUID } from 'node:crypto';
import { ChecklistItemStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { positionAfter } from '../storage/positions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { membersOf } from './members';

/** The initial content of a board. Cards refer to tags and custom fields by name. */
export interface BoardContent {
  readonly tags?: readonly { readonly name: string; readonly color: string }[];
  readonly customFields?: readonly CustomFieldContent[];
  /** The table's columns from left to right. Those of custom fields have the field's name as `customFieldId`. */
  readonly tableColumns?: readonly RecordData[];
  readonly sections: readonly { readonly name: string; readonly cards?: readonly CardContent[] }[];
}

export interface CustomFieldContent {
  readonly name: string;
  readonly type: string;
  readonly properties?: RecordData | null;
}

export interface CardContent {
  readonly name: string;
  readonly note?: string;
  readonly tags?: readonly string[];
  readonly owners?: readonly string[];
  readonly startDate?: string;
  readonly dueDate?: string;
  readonly isChecked?: boolean;
  /** The items of a single checklist. Those that start with "✓ " are created as checked. */
  readonly checklist?: readonly string[];
  /**
   * Takes precedence over `checklist`, which is read only if this is undefined. An empty array
   * therefore means no checklists.
   */
  readonly checklists?: readonly ChecklistContent[];
  readonly attachments?: readonly RecordData[];
  /** Keyed by the custom field's name. */
  readonly customFieldValues?: Readonly<Record<string, RecordData>>;
}

export interface ChecklistContent {
  readonly name: string;
  readonly items: readonly {
    readonly name: string;
    readonly isChecked?: boolean;
    readonly owners?: readonly string[];
  }[];
}

/** Creates the content's records on the board, in the given order. */
export function fillBoard(changes: RecordChanges, board: StoredRecord, content: BoardContent): void {
  const boardId = board.id;
  // Creates the records and returns their IDs by name. If two items share a name, both are created
  // but the name leads to the later one. Dates rise by one per item: with a time of 1000, three
  // tags get 1000, 1001 and 1002, which keeps their order.
  const create = (kind: 'tag' | 'customField', items: readonly { readonly name: string }[] = []) =>
    new Map(
      withPositions(items).map((item, index) => {
        // Clients sort custom fields by this date.
        const creationDate = changes.time + index;
        return [
          item.name,
          changes.create(kind, randomUUID(), board.key, { ...item, boardId, creationDate }).id,
        ];
      }),
    );
  const tagIds = create('tag', content.tags);
  const fieldIds = create('customField', content.customFields);
  // Swaps the field's name for its new ID, so the fields must exist by now. Other columns pass
  // unchanged.
  const columns = content.tableColumns?.map((column) =>
    column.customFieldId ? { ...column, customFieldId: fieldIds.get(String(column.customFieldId)) } : column,
  );
  if (columns) changes.set(board, { tableViewConfig: { columns } });
  // A template can name someone who has left the workspace since.
  const findOwners = (owners: readonly string[] = []) => owners.filter((user) => membersOf(board.data)[user]);
  // Positions are counted anew for the cards of each section, for the checklists of each card and
  // for the items of each checklist.
  for (const { cards = [], ...section } of withPositions(content.sections)) {
    const sectionId = changes.create('section', randomUUID(), board.key, { ...section, boardId }).id;
    for (const content of withPositions(cards)) {
      // Takes out what becomes separate records or needs translation, so that `card` keeps only
      // values that are stored as they are.
      const {
        checklist = [],
        checklists = toChecklists(checklist),
        attachments = [],
        customFieldValues = {},
        tags = [],
        owners,
        ...card
      } = content;
      // Tag names that the board doesn't define are dropped.
      const values = {
        ...card,
        sectionId,
        tags: tags.flatMap((name) => tagIds.get(name) ?? []),
        owners: findOwners(owners),
      };
      const cardId = changes.create('card', randomUUID(), board.key, values).id;
      for (const { name, items, position } of withPositions(checklists)) {
        const checklistId = randomUUID();
        changes.create('cardChecklist', checklistId, board.key, { cardId, name, position });
        for (const { isChecked, owners, ...item } of withPositions(items)) {
          const status = isChecked ? ChecklistItemStatus.CHECKED : ChecklistItemStatus.UNCHECKED;
          const values = { ...item, checklistId, status, owners: findOwners(owners) };
          changes.create('checklistItem', randomUUID(), board.key, values);
        }
      }
      for (const [index, attachment] of attachments.entries()) {
        // Clients sort attachments by this date.
        const creationDate = changes.time + index;
        changes.create('cardAttachment', randomUUID(), board.key, { ...attachment, cardId, creationDate });
      }
      for (const [name, value] of Object.entries(customFieldValues)) {
        const customFieldId = fieldIds.get(name);
        changes.create('customFieldValue', randomUUID(), board.key, { cardId, customFieldId, value });
      }
    }
  }
}

/**
 * An item '✓ Milk' becomes 'Milk', checked, and 'Milk' stays unchecked. Without texts there is no
 * checklist at all, not an empty one.
 */
function toChecklists(texts: readonly string[]): ChecklistContent[] {
  const items = texts.map((text) => ({ name: text.replace('✓ ', ''), isChecked: text.startsWith('✓ ') }));
  return items.length > 0 ? [{ name: 'Checklist', items }] : [];
}

/** Returns copies of the items with ascending positions. */
export function withPositions<Item extends object>(
  items: readonly Item[],
): (Item & { readonly position: string })[] {
  // Carries the last position from item to item, with null before the first. A position that an
  // item already has is overwritten, as the new one is spread last.
  let position: string | null = null;
  return items.map((item) => {
    position = positionAfter(position);
    return { ...item, position };
  });
}
