/*
 * Supplies `Onboarding` with the user, the saved step and the functions that write tasks. Typed
 * tasks and the suggestion are both created by `addTask`, but only typed ones also go through date
 * detection and get an entry in My Day. Progress and completion are passed straight to
 * `useOnboardingVisibility`.
 */
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { getGreetingName } from '../../data/account/getGreetingName';
import { useOnboardingVisibility } from '../../data/account/useOnboardingVisibility';
import { useMyDayEntryActions } from '../../data/myDay/useMyDayEntryActions';
import { createDueDateForNewTask, TaskDueDateGroup } from '../../data/taskGroups/TaskDueDateGroup';
import { useSyncCreateTask } from '../../data/tasks/useSyncCreateTask';
import { useLateDateDetection } from '../../widgets/quickAdd/task/useLateDateDetection';
import { Onboarding } from './Onboarding';
import { useInitialFormats } from './useInitialFormats';

/** Connects the first steps to the store and the session. */
export function OnboardingContainer() {
  const analytics = useAnalytics();
  const user = useAuthUserDetailsSelector(['id', 'name', 'email']);
  const { unfinishedStep, keepOnboardingVisible, dismissOnboarding } = useOnboardingVisibility();
  const createTask = useSyncCreateTask();
  const { createMyDayEntry } = useMyDayEntryActions();
  const detectDate = useLateDateDetection();
  useInitialFormats();

  // Creates a task that is due today and tracks it. The ID is returned because date detection and
  // the My Day entry refer to the task by it.
  function addTask(title: string): string {
    const { task } = createTask({ title, dueDate: createDueDateForNewTask(TaskDueDateGroup.TODAY) });
    analytics?.track('task_added', {
      extra_str1: task.id,
      extra_str2: JSON.stringify({ type: 'user', component: 'onboarding', input_method: 'text' }),
    });
    return task.id;
  }

  // Without a user there is nothing to show. The check stands below the hooks because React needs
  // them to run in the same order on every render.
  if (!user) return null;
  return (
    <Onboarding
      userId={user.id}
      userName={getGreetingName(user.name, user.email)}
      onAddTask={(title) => {
        // The task has to exist first, as both calls below need its ID.
        const id = addTask(title);
        // As in My Day, "Dentist tomorrow 2pm" sets a reminder and keeps its words.
        detectDate({ id, text: title, ignoredQuery: null, keepsWords: true });
        createMyDayEntry({
          referencedObjectId: id,
          referencedObjectType: MyDayReferencedObjectType.VELMO_TASK,
          source: 'ob',
        });
      }}
      onAddSuggestion={addTask}
      unfinishedStep={unfinishedStep}
      markCompleted={keepOnboardingVisible}
      onComplete={dismissOnboarding}
    />
  );
}
