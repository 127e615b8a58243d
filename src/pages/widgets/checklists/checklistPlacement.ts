import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { ChecklistItemMove } from '../../data/checklists/checklistMoves';
import type { ChecklistWithItems } from '../../data/checklists/getCardChecklists';

type Lists = readonly ChecklistWithItems[];

/** Returns the checklist that has the ID, or that contains the item with the ID. */
export function findList(lists: Lists, id: string): ChecklistWithItems | undefined {
  return lists.find(({ checklist, items }) => checklist.id === id || items.some((item) => item.id === id));
}

/** Shows a dragged item in the checklist that it is over, without changing its record. */
export function previewMove(lists: Lists, move: ChecklistItemMove | null): Lists {
  const moved = move && findList(lists, move.id)?.items.find(({ id }) => id === move.id);
  if (!moved || !findList(lists, move.checklistId)) return lists;
  return lists.map((list) => {
    const others = list.items.filter((item) => item !== moved);
    if (list.checklist.id === move.checklistId)
      return { ...list, items: others.toSpliced(move.index, 0, moved) };
    return others.length === list.items.length ? list : { ...list, items: others };
  });
}

/** Returns the place of an item that is dropped on another item, or on a checklist's header. */
export function getDropMove(lists: Lists, id: string, overId: string): ChecklistItemMove | null {
  const target = findList(lists, overId);
  if (!target) return null;
  const index = target.items.findIndex((item) => item.id === overId);
  return { id, checklistId: target.checklist.id, index: Math.max(index, 0) };
}

/** Returns the place one visible row above or below an item. At either end, that is in the next checklist. */
export function getStepMove(lists: Lists, id: string, step: -1 | 1): ChecklistItemMove | null {
  const list = findList(lists, id);
  if (!list) return null;
  const { checklist, items } = list;
  for (let index = items.findIndex((item) => item.id === id) + step; items[index]; index += step) {
    const isHidden = checklist.hideCheckedItems && items[index]?.status === CardCheckListItemStatus.CHECKED;
    if (!isHidden) return { id, checklistId: checklist.id, index };
  }
  const next = lists[lists.indexOf(list) + step];
  return next ? { id, checklistId: next.checklist.id, index: step > 0 ? 0 : next.items.length } : null;
}
