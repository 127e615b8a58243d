import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useMyDayEntryActions } from '../../../data/myDay/useMyDayEntryActions';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { useLateCardDate } from '../../../widgets/quickAdd/card/useLateCardDate';
import { useLateDateDetection } from '../../../widgets/quickAdd/task/useLateDateDetection';
import { createOneTimeReminder } from '../../../widgets/reminders/changeReminder';
import { type DateDetection, hasTime } from '../../../widgets/smartType/dates/witQuery';

export type Destination =
  | { readonly type: 'category'; readonly id: string }
  | { readonly type: 'workspace'; readonly sectionId: string };

export interface MyDayQuickAddInput {
  readonly title: string;
  /** Null means the default list. */
  readonly destination: Destination | null;
  readonly detected?: DateDetection | null;
  /** Set if the title was submitted before date detection had finished. A date found later is still applied. */
  readonly pendingDetection?: { readonly ignoredQuery: string | null } | undefined;
}

const ORIGIN = JSON.stringify({ type: 'user', component: 'myday', input_method: 'text' });

function toCardDate(detected: DateDetection): string {
  return cardRecordDueDateToString({ date: detected.timestamp, hasTime: hasTime(detected) });
}

/** Returns a function that creates a task or a card, and an entry for it. The title keeps its date words. */
export function useMyDayQuickAdd(): (input: MyDayQuickAddInput) => void {
  const analytics = useAnalytics();
  const createTask = useSyncCreateTask();
  const createCard = useSyncCreateCard();
  const { createMyDayEntry } = useMyDayEntryActions();
  const detectTaskDate = useLateDateDetection();
  const detectCardDate = useLateCardDate();

  return ({ title, destination, detected, pendingDetection }) => {
    const source = 'my_day_quick_add';
    if (destination?.type === 'workspace') {
      const { sectionId } = destination;
      const { id } = createCard({
        name: title,
        sectionId,
        ...(detected && { dueDate: toCardDate(detected) }),
      });
      createMyDayEntry({
        referencedObjectId: id,
        referencedObjectType: MyDayReferencedObjectType.VELMO_CARD,
        source,
      });
      if (pendingDetection) detectCardDate({ id, text: title, keepsWords: true, ...pendingDetection });
      return;
    }
    const schedule = detected ? createOneTimeReminder(detected.timestamp) : { dueDate: Date.now() };
    const { id } = createTask({ ...schedule, title, categoryId: destination?.id }).task;
    analytics?.track('task_added', { extra_str1: id, extra_str2: ORIGIN });
    createMyDayEntry({
      referencedObjectId: id,
      referencedObjectType: MyDayReferencedObjectType.VELMO_TASK,
      source,
    });
    if (pendingDetection) detectTaskDate({ id, text: title, keepsWords: true, ...pendingDetection });
  };
}
