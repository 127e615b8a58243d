import { atom } from 'jotai';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { authSelectors } from '../../account/authSelectors';
import { cacheTaxonomy } from '../../store/cacheTaxonomy';
import type { MyCalendarEvent } from '../records/MyCalendarEvent';
import { formatDay } from '../records/zonedTime';

const HALF_HOUR = 30 * 60_000;

type CardItem = Extract<MyCalendarEvent, { type: 'card' }>;
type TaskItem = Extract<MyCalendarEvent, { type: 'task' }>;

/** Throws if the card has no due date. A card with another start date covers the days in between. */
export function cardToMyCalendarEvent(card: CardRecord): CardItem {
  if (!card.dueDate) throw new Error('cardToMyCalendarEvent(): the card has no due date');
  const due = cardDueDateFromString(card.dueDate);
  const start = card.startDate ? cardDueDateFromString(card.startDate).date : due.date;
  const isSpan = start !== due.date;
  return {
    type: 'card',
    entity: card,
    isAllDay: isSpan || !due.hasTime,
    startDateTime: start,
    endDateTime: isSpan ? due.date : due.date + HALF_HOUR,
  };
}

/** For a task with a due date. */
export function taskToMyCalendarEvent(task: TaskRecord): TaskItem {
  const startDateTime = task.dueDate ?? 0;
  return {
    type: 'task',
    entity: task,
    isAllDay: false,
    startDateTime,
    endDateTime: startDateTime + HALF_HOUR,
  };
}

/** Groups items by the local day of their start, as "yyyy-MM-dd". */
function groupByDay<Item extends MyCalendarEvent>(
  items: readonly Item[],
): ReadonlyMap<string, readonly Item[]> {
  const days = new Map<string, Item[]>();
  for (const item of items) {
    const day = formatDay(item.startDateTime);
    const sameDay = days.get(day);
    if (sameDay) sameDay.push(item);
    else days.set(day, [item]);
  }
  return days;
}

const ownCardsAtom = atom((get) => {
  const userId = get(authSelectors.authState)?.userDetails?.id;
  return userId ? get(cacheTaxonomy.card.all).list.filter(({ owners }) => owners.includes(userId)) : [];
});

/** The cards with a due date that are assigned to the user. */
export const cardsAssignedToMeByDayState = atom((get) => {
  const items = get(ownCardsAtom).flatMap((card) => (card.dueDate ? cardToMyCalendarEvent(card) : []));
  return {
    allDay: items.filter(({ isAllDay }) => isAllDay),
    slottedByDay: groupByDay(items.filter(({ isAllDay }) => !isAllDay)),
  };
});

/** The user's tasks with a due date. */
export const tasksByDayState = atom((get) => {
  const tasks = get(cacheTaxonomy.task.all).list.filter(
    ({ parentGlobalTaskId, dueDate, status }) =>
      !parentGlobalTaskId && dueDate && status !== TaskStatus.DONE && status !== TaskStatus.DELETED,
  );
  return { allDay: [] as readonly TaskItem[], slotted: groupByDay(tasks.map(taskToMyCalendarEvent)) };
});

/** A card or task that has no date yet. */
export interface UndatedItem {
  readonly item: {
    readonly isAllDay: false;
    readonly startDateTime: null;
    readonly endDateTime: null;
  } & (
    | { readonly type: 'card'; readonly entity: CardRecord }
    | { readonly type: 'task'; readonly entity: TaskRecord }
  );
  /** The board or list that it is in. */
  readonly group: {
    readonly id: string;
    readonly name: string;
    readonly emoji: string | null;
    readonly type: 'board' | 'list';
  };
}

const UNDATED = { isAllDay: false, startDateTime: null, endDateTime: null } as const;

/** The open cards and tasks of the user that have no date yet. */
export const calendarItemsAssignedToMeState = atom((get): readonly UndatedItem[] => {
  if (!get(authSelectors.authState)?.userDetails) return [];
  const sections = get(cacheTaxonomy.section.all).dictionary;
  const boards = get(cacheTaxonomy.board.all).dictionary;
  const categories = get(cacheTaxonomy.category.all).dictionary;
  const cards = get(ownCardsAtom)
    .filter(({ dueDate, isChecked }) => !dueDate && !isChecked)
    .map((entity): UndatedItem => {
      const { id, name, emoji } = boards.get(sections.get(entity.sectionId)?.boardId ?? '') ?? STRAY_CARDS;
      return { item: { ...UNDATED, type: 'card', entity }, group: { id, name, emoji, type: 'board' } };
    });
  const tasks = get(cacheTaxonomy.task.all)
    .list.filter(
      ({ parentGlobalTaskId, status, dueDate, categoryId }) =>
        !parentGlobalTaskId &&
        status === TaskStatus.UNCHECKED &&
        !dueDate &&
        !categories.get(categoryId)?.isGroceryList,
    )
    .map((entity): UndatedItem => {
      const { id, name } = categories.get(entity.categoryId) ?? STRAY_TASKS;
      return { item: { ...UNDATED, type: 'task', entity }, group: { id, name, emoji: null, type: 'list' } };
    });
  return [...cards, ...tasks];
});

const STRAY_CARDS = { id: 'strayCard', name: '-', emoji: null };
const STRAY_TASKS = { id: 'strayTask', name: '-' };
