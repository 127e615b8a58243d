/*
 * Turns the input of the add bar into a task or a card and then into an entry of the day. The
 * destination type selects the kind of object, its date format and its late date detection. The
 * object is created first, because both the detection and the entry refer to it by its id.
 */
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useMyDayEntryActions } from '../../../data/myDay/useMyDayEntryActions';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { useLateCardDate } from '../../../widgets/quickAdd/card/useLateCardDate';
import { useLateDateDetection } from '../../../widgets/quickAdd/task/useLateDateDetection';
import { createOneTimeReminder } from '../../../widgets/reminders/changeReminder';
import { type DateDetection, hasTime } from '../../../widgets/smartType/dates/witQuery';

/**
 * The type tells which id is present. A workspace destination names a section, not a board.
 */
export type Destination =
  | { readonly type: 'category'; readonly id: string }
  | { readonly type: 'workspace'; readonly sectionId: string };

export interface MyDayQuickAddInput {
  readonly title: string;
  /** Null means the default list. */
  readonly destination: Destination | null;
  readonly detected?: DateDetection | null;
  /** Set if date detection had not finished for the title. A date found later is still applied. */
  readonly pendingDetection?: { readonly ignoredQuery: string | null } | undefined;
}

type AddedObject = Pick<MyDayEntryRecord, 'referencedObjectId' | 'referencedObjectType'>;

/**
 * Sent with the analytics event for tasks. The card branch below returns before that event.
 */
const ORIGIN = JSON.stringify({ type: 'user', component: 'myday', input_method: 'text' });

function toCardDate(detected: DateDetection): string {
  return cardRecordDueDateToString({ date: detected.timestamp, hasTime: hasTime(detected) });
}

/** Returns functions that create tasks or cards, and their entries. A title keeps its date words. */
export function useMyDayQuickAdd() {
  const analytics = useAnalytics();
  const createTask = useSyncCreateTask();
  const createCard = useSyncCreateCard();
  const { createMyDayEntry } = useMyDayEntryActions();
  const detectTaskDate = useLateDateDetection();
  const detectCardDate = useLateCardDate();

  const createObject = ({ title, destination, detected }: MyDayQuickAddInput): AddedObject => {
    // A card without a detected date gets no dueDate key at all, whereas a task without one is due
    // now.
    if (destination?.type === 'workspace') {
      const { sectionId } = destination;
      const { id } = createCard({
        name: title,
        sectionId,
        ...(detected && { dueDate: toCardDate(detected) }),
      });
      return { referencedObjectId: id, referencedObjectType: MyDayReferencedObjectType.VELMO_CARD };
    }
    // A detected date becomes a one-time reminder, and its fields are spread into the new task.
    const schedule = detected ? createOneTimeReminder(detected.timestamp) : { dueDate: Date.now() };
    const { id } = createTask({ ...schedule, title, categoryId: destination?.id }).task;
    analytics?.track('task_added', { extra_str1: id, extra_str2: ORIGIN });
    return { referencedObjectId: id, referencedObjectType: MyDayReferencedObjectType.VELMO_TASK };
  };
  const create = (input: MyDayQuickAddInput): AddedObject => {
    const object = createObject(input);
    const { title, destination, pendingDetection } = input;
    // Has to follow the same test as createObject, or the id of a card would go to the detection
    // for tasks.
    const detect = destination?.type === 'workspace' ? detectCardDate : detectTaskDate;
    if (pendingDetection)
      detect({ id: object.referencedObjectId, text: title, keepsWords: true, ...pendingDetection });
    return object;
  };
  // The entry holds the id and type of the object and not its title.
  const addToDay = (object: AddedObject) => createMyDayEntry({ ...object, source: 'my_day_quick_add' });

  const add = (input: MyDayQuickAddInput): void => void addToDay(create(input));
  const addLines = (titles: readonly string[], destination: Destination | null): void => {
    // No date was removed by the user for these lines, so no query is ignored.
    const createLine = (title: string) =>
      create({ title, destination, pendingDetection: { ignoredQuery: null } });
    // Each new entry or task is inserted at the top, but a card at the end of its section.
    const objects =
      destination?.type === 'workspace'
        ? titles.map(createLine).toReversed()
        : titles.toReversed().map(createLine);
    // The objects arrive last line first. For lines A, B and C, the entries are added as C, B, A,
    // and since each goes on top, the day reads A, B, C. Cards are created as A, B, C, so their
    // section has the same order.
    for (const object of objects) addToDay(object);
  };
  return { add, addLines };
}
