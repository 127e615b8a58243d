import type { BoardContent, CardContent } from '../boards/fillBoard';
import { byPosition } from '../storage/positions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/**
 * Extracts a template from a board. It always has the sections, tags and custom fields; `content` adds the
 * cards, and `content_and_users` also adds their owners.
 */
export function readTemplateContent(
  changes: RecordChanges,
  board: StoredRecord,
  type: 'workflow_only' | 'content' | 'content_and_users',
): BoardContent {
  const list = (
    parent: StoredRecord,
    kind: 'section' | 'tag' | 'customField' | 'card' | 'cardChecklist' | 'checklistItem',
  ) => changes.childrenOf(parent, kind).sort(byPosition);
  const tags = list(board, 'tag');

  const readCard = (card: StoredRecord): CardContent => {
    const {
      name,
      note,
      owners,
      tags: tagIds,
    } = card.data as { name: string; note: string; owners: string[]; tags: string[] };
    const items = list(card, 'cardChecklist').flatMap((checklist) => list(checklist, 'checklistItem'));
    return {
      name,
      note,
      tags: tags.filter(({ id }) => tagIds.includes(id)).map(({ data }) => String(data.name)),
      checklist: items.map(({ data }) => String(data.name)),
      ...(type === 'content_and_users' && { owners }),
    };
  };

  return {
    tags: tags.map(({ data }) => ({ name: String(data.name), color: String(data.color) })),
    customFields: list(board, 'customField').map(({ data }) => ({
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
