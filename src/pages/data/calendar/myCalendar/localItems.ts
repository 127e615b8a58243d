import { atom } from 'jotai';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { authSelectors } from '../../account/authSelectors';
import { cacheTaxonomy } from '../../store/cacheTaxonomy';
import { createListAtom } from '../../store/groupedAtoms';
import { formatDay } from '../records/localDay';
import type { MyCalendarEvent } from '../records/MyCalendarEvent';
import { systemTimeZoneState } from '../records/systemTimeZoneState';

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

/**
 * Arranges records by day. It remembers their items, because an edit would otherwise create those of all records
 * again.
 */
class DatedItems<Record extends object, Item extends MyCalendarEvent> {
  private _items = new WeakMap<Record, { readonly item: Item; readonly day: string }>();
  private _timeZone = '';

  constructor(private readonly _create: (record: Record) => Item) {}

  /**
   * Returns the all-day items, and the others by the local day of their start, as "yyyy-MM-dd". For a user who travels,
   * the days begin at other moments.
   */
  arrange(records: readonly Record[], timeZone: string) {
    if (timeZone !== this._timeZone) this._items = new WeakMap();
    this._timeZone = timeZone;

    const allDay: Item[] = [];
    const byDay = new Map<string, Item[]>();
    for (const record of records) {
      const { item, day } = this._getItem(record);
      const sameDay = byDay.get(day);
      if (item.isAllDay) allDay.push(item);
      else if (sameDay) sameDay.push(item);
      else byDay.set(day, [item]);
    }
    return { allDay: allDay as readonly Item[], byDay: byDay as ReadonlyMap<string, readonly Item[]> };
  }

  private _getItem(record: Record) {
    const known = this._items.get(record);
    if (known) return known;
    const item = this._create(record);
    const created = { item, day: formatDay(item.startDateTime) };
    this._items.set(record, created);
    return created;
  }
}

/**
 * The tasks and cards that the user has dropped somewhere, while a question about them is open. They are shown as they
 * will be if the user agrees.
 */
export const droppedItemsState = atom<{
  readonly task?: readonly TaskRecord[];
  readonly card?: readonly CardRecord[];
}>({});

function withDropped<Record extends { readonly id: string }>(
  records: readonly Record[],
  dropped: readonly Record[] | undefined,
): readonly Record[] {
  if (!dropped) return records;
  return records.map((record) => dropped.find(({ id }) => id === record.id) ?? record);
}

const cardsAtom = atom((get) => withDropped(get(cacheTaxonomy.card.all).list, get(droppedItemsState).card));
const tasksAtom = atom((get) => withDropped(get(cacheTaxonomy.task.all).list, get(droppedItemsState).task));

const ownCardsAtom = createListAtom((get) => {
  const userId = get(authSelectors.authState)?.userDetails?.id;
  return userId ? get(cardsAtom).filter(({ owners }) => owners.includes(userId)) : [];
});

const datedCardsAtom = createListAtom((get) => get(ownCardsAtom).filter(({ dueDate }) => dueDate));
const cardItemsAtom = atom(() => new DatedItems(cardToMyCalendarEvent));

/** The cards with a due date that are assigned to the user. */
export const cardsAssignedToMeByDayState = atom((get) => {
  const { allDay, byDay } = get(cardItemsAtom).arrange(get(datedCardsAtom), get(systemTimeZoneState));
  return { allDay, slottedByDay: byDay };
});

const datedTasksAtom = createListAtom((get) =>
  get(tasksAtom).filter(
    ({ parentGlobalTaskId, dueDate, status }) =>
      !parentGlobalTaskId && dueDate && status !== TaskStatus.DONE && status !== TaskStatus.DELETED,
  ),
);
const taskItemsAtom = atom(() => new DatedItems(taskToMyCalendarEvent));

/** The user's tasks with a due date. */
export const tasksByDayState = atom((get) => {
  const { allDay, byDay } = get(taskItemsAtom).arrange(get(datedTasksAtom), get(systemTimeZoneState));
  return { allDay, slotted: byDay };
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

const undatedCardsAtom = createListAtom((get) =>
  get(ownCardsAtom).filter(({ dueDate, isChecked }) => !dueDate && !isChecked),
);

const undatedTasksAtom = createListAtom((get) => {
  const categories = get(cacheTaxonomy.category.all).dictionary;
  return get(tasksAtom).filter(
    ({ parentGlobalTaskId, status, dueDate, categoryId }) =>
      !parentGlobalTaskId &&
      status === TaskStatus.UNCHECKED &&
      !dueDate &&
      !categories.get(categoryId)?.isGroceryList,
  );
});

/** The open cards and tasks of the user that have no date yet. */
export const calendarItemsAssignedToMeState = atom((get): readonly UndatedItem[] => {
  if (!get(authSelectors.authState)?.userDetails) return [];
  const sections = get(cacheTaxonomy.section.all).dictionary;
  const boards = get(cacheTaxonomy.board.all).dictionary;
  const categories = get(cacheTaxonomy.category.all).dictionary;
  const cards = get(undatedCardsAtom).map((entity): UndatedItem => {
    const { id, name, emoji } = boards.get(sections.get(entity.sectionId)?.boardId ?? '') ?? STRAY_CARDS;
    return { item: { ...UNDATED, type: 'card', entity }, group: { id, name, emoji, type: 'board' } };
  });
  const tasks = get(undatedTasksAtom).map((entity): UndatedItem => {
    const { id, name } = categories.get(entity.categoryId) ?? STRAY_TASKS;
    return { item: { ...UNDATED, type: 'task', entity }, group: { id, name, emoji: null, type: 'list' } };
  });
  return [...cards, ...tasks];
});

const STRAY_CARDS = { id: 'strayCard', name: '-', emoji: null };
const STRAY_TASKS = { id: 'strayTask', name: '-' };
