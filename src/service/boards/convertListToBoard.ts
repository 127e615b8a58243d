/*
 * Builds the section and the tags first, because each card needs their IDs, then converts the
 * tasks in their list order and finally removes the list.
 */
import { randomUUID } from 'node:crypto';
import { convertTaskToCard } from '../cards/convertTaskToCard';
import type { Service } from '../Service';
import { byPosition } from '../storage/positions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { withPositions } from './fillBoard';

/**
 * Turns a personal list into the only section of a new board, and its tasks' labels into the board's tags.
 */
export function convertListToBoard(
  { movedCards }: Service,
  changes: RecordChanges,
  list: StoredRecord,
  board: StoredRecord,
): void {
  const sectionId = randomUUID();
  const section = changes.create('section', sectionId, board.key, {
    boardId: board.id,
    name: list.data.name,
    position: '8000',
  });
  const tasks = changes.childrenOf(list, 'task').sort(byPosition);
  // The set makes a label that several tasks share into a single tag.
  const labelIds = new Set(tasks.flatMap(({ data }) => data.labels as string[]));
  const tagIds = new Map(
    [...labelIds].flatMap((id) => {
      const label = changes.find('label', id);
      // A label from outside the list's scope gets no tag. Its ID is then missing from `tagIds`,
      // and the cards simply go without it.
      if (label?.scope !== list.scope) return [];
      const { name, color } = label.data;
      return [
        [
          id,
          changes.create('tag', randomUUID(), board.key, { boardId: board.id, name, color: color ?? '' }).id,
        ],
      ];
    }),
  );
  // Cards get new positions, counted from the start of the section. Only the order of the tasks is
  // kept.
  for (const { task, position } of withPositions(tasks.map((task) => ({ task })))) {
    const tags = (task.data.labels as string[]).flatMap((id) => tagIds.get(id) ?? []);
    convertTaskToCard(movedCards, changes, task, section, { id: randomUUID(), position, tags });
  }
  changes.remove(list);
}
