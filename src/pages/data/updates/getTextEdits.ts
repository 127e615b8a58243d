import type { RecordEdit } from './RecordEdit';

interface TextFields {
  card: 'name' | 'note';
  cardChecklist: 'name';
  checklistItem: 'name';
  groceryCard: 'name';
  section: 'name';
  task: 'title' | 'note';
}

/**
 * Returns the edits that save a text that was typed into a field. `outdatedTime` tells the service that the user
 * hasn't seen the stored text. It then keeps that text and returns the user's in a notification. With the current
 * time, the stored text would be lost without a trace.
 */
export function getTextEdits<K extends keyof TextFields>(
  id: string,
  key: TextFields[K],
  value: string,
  outdatedTime: number | undefined,
): RecordEdit<K>[] {
  const edits = [
    { id, key, value },
    ...(outdatedTime === undefined ? [] : [{ id, key: `${key}UpdateTime`, value: outdatedTime }]),
  ];
  return edits as unknown as RecordEdit<K>[];
}
