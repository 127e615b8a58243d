import { pick, sortBy } from 'es-toolkit';
import type { BoardContent, CardContent } from '../boards/fillBoard';
import type { RecordData } from '../kinds/RecordKind';
import { byPosition } from '../storage/positions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

const ATTACHMENT_FIELDS = ['displayName', 'duration', 'embedUrl', 'fileSize', 'mimeType', 'type', 'url'];

/**
 * Extracts a template from a board. It always has the sections, tags and custom fields; `content` adds the
 * cards, and `content_and_users` also adds their owners.
 */
export function readTemplateContent(
  changes: RecordChanges,
  board: StoredRecord,
  type: 'workflow_only' | 'content' | 'content_and_users',
): BoardContent {
  const list = (parent: StoredRecord, kind: 'section' | 'tag' | 'card' | 'cardChecklist' | 'checklistItem') =>
    changes.childrenOf(parent, kind).sort(byPosition);
  const tags = list(board, 'tag');
  const customFields = sortBy(changes.childrenOf(board, 'customField'), [dateOf]);
  // A template refers to fields by name, which several can have.
  const fieldIds = new Map(customFields.map(({ id, data }) => [String(data.name), id]));

  const readCard = (card: StoredRecord): CardContent => {
    const { name, note, tags: tagIds } = card.data as { name: string; note: string; tags: string[] };
    const readOwners = ({ data }: StoredRecord) =>
      type === 'content_and_users' && { owners: (data.owners ?? []) as string[] };
    const values = changes.childrenOf(card, 'customFieldValue');
    return {
      name,
      note,
      tags: tags.filter(({ id }) => tagIds.includes(id)).map(({ data }) => String(data.name)),
      checklists: list(card, 'cardChecklist').map((checklist) => ({
        name: String(checklist.data.name),
        items: list(checklist, 'checklistItem').map((item) => ({
          name: String(item.data.name),
          ...readOwners(item),
        })),
      })),
      customFieldValues: Object.fromEntries(
        [...fieldIds].flatMap(([name, id]) => {
          const value = values.find(({ data }) => data.customFieldId === id)?.data.value;
          return value ? [[name, value as RecordData]] : [];
        }),
      ),
      attachments: sortBy(changes.childrenOf(card, 'cardAttachment'), [dateOf]).map(({ data }) =>
        pick(data, ATTACHMENT_FIELDS),
      ),
      ...readOwners(card),
    };
  };

  const { columns } = (board.data.tableViewConfig ?? {}) as { columns?: RecordData[] };
  const tableColumns = columns?.flatMap<RecordData>((column) => {
    if (!column.customFieldId) return column;
    const name = [...fieldIds].find(([, id]) => id === column.customFieldId)?.[0];
    return name === undefined ? [] : { ...column, customFieldId: name };
  });

  return {
    ...(tableColumns && { tableColumns }),
    tags: tags.map(({ data }) => ({ name: String(data.name), color: String(data.color) })),
    customFields: customFields.map(({ data }) => ({
      name: String(data.name),
      type: String(data.type),
      properties: data.properties as Record<string, unknown> | null,
    })),
    sections: list(board, 'section').map((section) => ({
      name: String(section.data.name),
      ...(type !== 'workflow_only' && { cards: list(section, 'card').map(readCard) }),
    })),
  };
}

/** Clients sort custom fields and attachments by this date. */
function dateOf({ data }: StoredRecord): number {
  return Number(data.creationDate ?? 0);
}
