/*
 * Describes, as data, how a random sync run makes, edits and removes records. Small generators
 * produce a field's next value from the caller's choices and the current value, and wrappers such
 * as orNull and toggled build on them. The table of kinds combines these generators with weights,
 * starting values and removals. Nothing here writes to a store: the caller supplies the
 * randomness, the fresh numbers and the visible records, and applies the results.
 */
import { xor } from 'es-toolkit';
import { deriveId } from '../../src/base/deriveId';
import { CardAttachmentStatus } from '../../src/model/enums/CardAttachmentStatus';
import { CardCheckListItemStatus } from '../../src/model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../src/model/enums/CardCheckListStatus';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { CustomViewStatus } from '../../src/model/enums/CustomViewStatus';
import { GroceryCardStatus } from '../../src/model/enums/GroceryCardStatus';
import { MyDayEntryStatus } from '../../src/model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../src/model/enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../../src/model/enums/MyDayReferencedObjectType';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import { TeamsTagStatus } from '../../src/model/enums/TeamsTagStatus';
import type { StoreKind } from '../../src/model/store/StoreRecords';
import type { Random } from '../createRandom';

export type Fields = Record<string, unknown>;

/** What a user can choose from when creating or editing a record in one window. */
export interface Choices {
  random: Random;
  /** Returns a number that has not been returned before. */
  unique(): number;
  /** Picks a visible record. While a record is being edited, it picks only from the same board. */
  pick(kind: StoreKind): Fields | undefined;
}

/** Returns a field's new value, or undefined if there is nothing to choose from. */
type NextValue = (choices: Choices, current: unknown) => unknown;

interface RandomKind {
  /** How often the kind is chosen, relative to the others. */
  weight: number;
  /**
   * Generators by field name. Each gets the field's current value, so that it can avoid writing
   * the same value again.
   */
  fields: Record<string, NextValue>;
  /** Returns the values of a new record. The record is not created if any of them is undefined. */
  create?: (choices: Choices) => Fields;
  /**
   * Each entry is one way to remove a record, given as the fields to set. A task, for example, can
   * end as done or as deleted.
   */
  removals?: readonly Fields[];
}

/**
 * The number makes each text different from earlier ones, so a text found in a record can be
 * traced to a single edit.
 */
const text: NextValue = ({ unique }) => `text ${unique()}`;
/** A letter outside the basic plane, because there aren't enough emojis for a long run. */
const symbol: NextValue = ({ unique }) => String.fromCodePoint(0x20000 + unique());
/**
 * Used for dates as well, where the numbers are merely distinct values and not realistic times.
 */
const number: NextValue = ({ unique }) => unique();
const object: NextValue = ({ unique }) => ({ number: unique() });
/**
 * Pads to four hex digits, so that positions sort as strings in the order of their numbers: 26
 * gives '001a'. From 65,536 on they have five digits and stay distinct, but '10000' sorts before
 * '2000'.
 */
const position: NextValue = ({ unique }) => unique().toString(16).padStart(4, '0');
/**
 * For example, 255 gives '#0000ff'. Numbers of up to six hex digits give a valid color.
 */
const color: NextValue = ({ unique }) => `#${unique().toString(16).padStart(6, '0')}`;
/**
 * Date.UTC carries surplus days into later months, so any running number gives a valid date: 32 in
 * the year 2100 becomes '2100-02-01'. Dates counted from 1900 stay before those counted from 2100
 * for about 73,000 numbers.
 */
const dayAfter =
  (year: number): NextValue =>
  ({ unique }) =>
    new Date(Date.UTC(year, 0, unique())).toISOString().slice(0, 10);
const day = dayAfter(2100);
/**
 * Leaves out the current value, so that an edit really changes the field. With two values this is
 * a switch: a flag that is true can only become false, while one that is not set yet can become
 * either.
 */
const oneOf =
  (...values: unknown[]): NextValue =>
  ({ random }, current) =>
    random.pick(values.filter((value) => value !== current));
const flag = oneOf(true, false);
/**
 * Clears the field only if it holds something, with a chance of 0.3. A field that is null or
 * undefined gets a value from the wrapped generator, so null never replaces null.
 */
const orNull =
  (next: NextValue): NextValue =>
  (choices, current) =>
    current != null && choices.random.chance(0.3) ? null : next(choices, current);
/**
 * Gives undefined if no such record is visible. The current value is not excluded, so a move may
 * pick the parent that the record already has.
 */
const idOf =
  (kind: StoreKind): NextValue =>
  ({ pick }) =>
    pick(kind)?.id;
/**
 * Adds the chosen element to a list, or takes it out if it is there: with b chosen, [a, b] becomes
 * [a], and with c it becomes [a, b, c]. A missing list counts as empty.
 */
const toggled =
  (next: NextValue): NextValue =>
  (choices, current) => {
    const element = next(choices, current);
    // Without this check, an undefined choice would itself be added to the list.
    return element === undefined ? undefined : xor((current ?? []) as unknown[], [element]);
  };
/**
 * Picks from the user IDs that are the keys of a visible board's members. With no board in sight,
 * the list to pick from is empty.
 */
const member: NextValue = ({ pick, random }) => random.pick(Object.keys(pick('board')?.members ?? {}));

/** The trigger never fires, so that the service creates no cards of its own. */
const recurrence: NextValue = ({ unique }) => ({
  type: 'daily',
  repeatEvery: unique(),
  timezone: 'UTC',
  trigger: { type: 'card_moved_sections', sectionId: [] },
});

/** The field that holds the ID of a record's parent, and the parent's kind. */
export const PARENTS: Partial<Record<StoreKind, readonly [field: string, kind: StoreKind]>> = {
  task: ['categoryId', 'category'],
  section: ['boardId', 'board'],
  tag: ['boardId', 'board'],
  customField: ['boardId', 'board'],
  card: ['sectionId', 'section'],
  customFieldValue: ['cardId', 'card'],
  cardChecklist: ['cardId', 'card'],
  checklistItem: ['checklistId', 'cardChecklist'],
  cardAttachment: ['cardId', 'card'],
  groceryCard: ['grocerySectionId', 'grocerySection'],
};

/** How the random sync run creates, edits and removes the records of each kind. */
export const RANDOM_KINDS: Partial<Record<StoreKind, RandomKind>> = {
  category: {
    weight: 2,
    fields: { name: text, position, isGroceryList: flag, activeGroupMethod: oneOf('date', 'label') },
    // Needs no parent, so no undefined value can hold back the creation.
    create: () => ({}),
    removals: [{ isDeleted: 1 }],
  },
  label: { weight: 2, fields: { name: text, color }, create: () => ({}), removals: [{ isDeleted: true }] },
  task: {
    weight: 8,
    fields: {
      title: text,
      note: text,
      position,
      categoryId: idOf('category'),
      status: oneOf('CHECKED', 'UNCHECKED'),
      priority: oneOf('Low', 'Normal', 'High'),
      dueDate: orNull(number),
      alert: orNull(({ unique }) => ({ type: 'OFFSET', offset: unique() })),
      repeatingMethod: oneOf('TASK_REPEAT_OFF', 'TASK_REPEAT_DAY', 'TASK_REPEAT_WEEK'),
      chatConversationId: text,
      labels: toggled(idOf('label')),
    },
    // About three in ten attempts try for a subtask.
    create({ pick, random }) {
      const parent = random.chance(0.3) ? pick('task') : undefined;
      // Falls back to a task of its own if no parent was found or if the parent is itself a
      // subtask, so that tasks nest only one level deep. A subtask starts in its parent's
      // category.
      if (!parent || parent.parentGlobalTaskId) return { categoryId: pick('category')?.id };
      return { categoryId: parent.categoryId, parentGlobalTaskId: parent.id };
    },
    removals: [
      { status: 'DONE', deleted: 1 },
      { status: 'DELETED', deleted: 1 },
    ],
  },
  attachment: {
    weight: 1,
    fields: { displayName: text },
    // Without a visible task the parent ID is undefined, which by the rule for new records means
    // that no attachment is made.
    create: ({ pick }) => ({ globalTaskId: pick('task')?.id, url: 'file' }),
    removals: [{ deleted: 1 }],
  },
  myDayEntry: {
    weight: 3,
    fields: {
      position,
      date: number,
      status: oneOf(MyDayEntryStatus.CHECKED, MyDayEntryStatus.UNCHECKED),
      visibilityStatus: oneOf(MyDayEntryVisibilityStatus.DEFAULT, MyDayEntryVisibilityStatus.PINNED),
    },
    // The type is chosen before a record is looked for. If there is no visible task, the entry is
    // not created, rather than pointing to a card instead.
    create: ({ pick, random }) =>
      random.chance(0.3)
        ? { referencedObjectId: pick('task')?.id, referencedObjectType: MyDayReferencedObjectType.VELMO_TASK }
        : {
            referencedObjectId: pick('card')?.id,
            referencedObjectType: MyDayReferencedObjectType.VELMO_CARD,
          },
    removals: [{ visibilityStatus: MyDayEntryVisibilityStatus.DISMISSED }],
  },
  space: { weight: 1, fields: { metadata: object } },
  userCustomView: {
    weight: 1,
    fields: { name: text, position, metadata: object },
    create: ({ pick }) => ({ spaceId: pick('space')?.id }),
    removals: [{ status: CustomViewStatus.DELETED }],
  },
  board: {
    weight: 2,
    fields: {
      name: text,
      description: text,
      emoji: orNull(symbol),
      position,
      webPreferredView: oneOf(0, 1, 2, 3),
      // The fresh number is nested inside, so that each edit changes the object as a whole while
      // its shape stays the same.
      tableViewConfig: ({ unique }) => ({ columns: [{ id: 'name', width: unique() }] }),
      calendarViewConfig: ({ unique }) => ({ period: unique() }),
    },
  },
  section: {
    weight: 3,
    fields: { name: text, position },
    create: ({ pick }) => ({ boardId: pick('board')?.id }),
    removals: [{ status: SectionStatus.ARCHIVED }],
  },
  tag: {
    weight: 1,
    fields: { name: text, color, position },
    create: ({ pick }) => ({ boardId: pick('board')?.id }),
    removals: [{ status: TeamsTagStatus.ARCHIVED }],
  },
  card: {
    weight: 16,
    fields: {
      name: text,
      note: text,
      description: text,
      position,
      sectionId: idOf('section'),
      isChecked: flag,
      // Every card keeps a due date after its start date, or the service would correct one of them.
      dueDate: day,
      startDate: orNull(dayAfter(1900)),
      // Replaces the list with one reminder whose ID stays the same, so a later edit changes its
      // value and not the number of reminders.
      userReminders: ({ unique }) => [{ id: 'reminder', type: 'OFFSET', value: unique() }],
      recurrence: orNull(recurrence),
      tags: toggled(idOf('tag')),
      owners: toggled(member),
    },
    // Sets the due date at once, so a start date can be added at any later time. The current value
    // passed to day is null because day ignores it.
    create: (choices) => ({ sectionId: choices.pick('section')?.id, dueDate: day(choices, null) }),
    removals: [{ status: CardStatus.ARCHIVED }, { status: CardStatus.DELETED }],
  },
  // The custom fields of the run hold numbers.
  customFieldValue: {
    weight: 5,
    fields: { value: orNull(object) },
    create(choices) {
      const [cardId, customFieldId] = [choices.pick('card')?.id, choices.pick('customField')?.id];
      // The ID depends only on the card and the custom field, so two devices that fill in the same
      // field of a card mean the same record. If either is missing, the ID contains the word
      // 'undefined', but the undefined field beside it prevents the creation.
      const id = deriveId('customFieldValue', String(cardId), String(customFieldId));
      return { id, cardId, customFieldId, value: object(choices, null) };
    },
  },
  cardChecklist: {
    weight: 3,
    fields: {
      name: text,
      position,
      cardId: idOf('card'),
      hideCheckedItems: oneOf(0, 1),
      isCollapsed: oneOf(0, 1),
    },
    create: ({ pick }) => ({ cardId: pick('card')?.id }),
    removals: [{ status: CardCheckListStatus.DELETED }],
  },
  checklistItem: {
    weight: 5,
    fields: {
      name: text,
      position,
      checklistId: idOf('cardChecklist'),
      status: oneOf(CardCheckListItemStatus.ACTIVE, CardCheckListItemStatus.CHECKED),
      dueDate: orNull(day),
      owners: toggled(member),
    },
    create: ({ pick }) => ({ checklistId: pick('cardChecklist')?.id }),
    removals: [{ status: CardCheckListItemStatus.DELETED }],
  },
  cardAttachment: {
    weight: 1,
    fields: { displayName: text, embedUrl: text },
    create: ({ pick }) => ({ cardId: pick('card')?.id, url: 'file' }),
    removals: [{ status: CardAttachmentStatus.DELETED }],
  },
  groceryBoard: { weight: 1, fields: { name: text, position } },
  grocerySection: {
    weight: 1,
    fields: { name: text },
    create({ pick, random }) {
      const [groceryBoardId, groceryCategoryId] = [pick('groceryBoard')?.id, random.below(6)];
      // Builds the ID from the board and the category, as in 'x-3' for category 3 on board x.
      // Choosing the same pair again therefore leads to the same section instead of a second one.
      return { id: `${groceryBoardId}-${groceryCategoryId}`, groceryBoardId, groceryCategoryId };
    },
  },
  groceryCard: {
    weight: 2,
    fields: {
      name: text,
      position,
      grocerySectionId: idOf('grocerySection'),
      status: oneOf(GroceryCardStatus.Active, GroceryCardStatus.Checked),
    },
    create: ({ pick }) => ({ grocerySectionId: pick('grocerySection')?.id }),
    removals: [{ status: GroceryCardStatus.Deleted }],
  },
};
