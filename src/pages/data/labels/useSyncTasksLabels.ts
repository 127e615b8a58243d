import { isEqual } from 'es-toolkit';
import { useMemo } from 'react';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

interface SelectionLabels {
  /** The IDs of the labels that at least one of the tasks has. */
  readonly labels: readonly string[];
  /** The IDs of the labels that only some of the tasks have. */
  readonly mixedSelectionLabels: readonly string[];
}

/** Returns the combined labels of several selected tasks. */
export function useSyncTasksLabels(taskIds: ReadonlySet<string>): SelectionLabels {
  const selector = useMemo(
    () =>
      createDerivedSelector(
        ['task', 'label'],
        (store): SelectionLabels => {
          const tasks = [...taskIds].flatMap((id) => store.task.get(id) ?? []);
          const labels = [...new Set(tasks.flatMap((task) => task.labels))].filter(
            (id) => store.label.get(id)?.isDeleted === false,
          );
          const isMixed = (id: string) => !tasks.every((task) => task.labels.includes(id));
          return { labels, mixedSelectionLabels: labels.filter(isMixed) };
        },
        isEqual,
      ),
    [taskIds],
  );
  return useSyncStoreSubscription(selector);
}
