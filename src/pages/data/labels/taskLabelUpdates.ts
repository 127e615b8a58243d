import type { LabelRecord } from '../../../model/records/LabelRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateTask } from '../tasks/updateTask';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { type LabelEdit, updateLabels } from './labelUpdates';

type Labels = ReadonlyMap<string, LabelRecord>;

interface TaskLabelsUpdate {
  taskLabelsIds: Iterable<string>;
  /** Changes to the labels themselves (name, colour, deletion) made in the same editor. */
  labelsUpdates?: Iterable<LabelEdit> | null | undefined;
  clientSyncCounter: number;
  labels: Labels;
  task: TaskRecord;
}

interface BatchChoice {
  labelsIds: Iterable<string>;
  /** Labels that only some of the tasks have and that the user left in the mixed state. */
  mixedSelectionLabels: Iterable<string>;
}

interface TasksLabelsUpdate extends BatchChoice {
  tasksIds: Iterable<string>;
  labelsModelViewsUpdates?: Iterable<LabelEdit> | null | undefined;
  store: Pick<SyncStoreSnapshot, 'clientSyncCounter' | 'label' | 'task'>;
}

/** Analytics fields: a task's number of labels after the edit, the number added and the number removed. */
export type LabelChangeCounts = Record<'extra_double1' | 'extra_double2' | 'extra_double3', number>;

export function areArraysTaskLabelsSameMembers(
  a: Iterable<string> | null | undefined,
  b: Iterable<string> | null | undefined,
): boolean {
  const [left, right] = [new Set(a), new Set(b)];
  return left.size === right.size && [...left].every((id) => right.has(id));
}

function omitDeletedLabels(ids: Iterable<string>, edited: readonly LabelRecord[], stored: Labels): string[] {
  return [...new Set(ids)].filter((id) => {
    const label = edited.find((other) => other.id === id) ?? stored.get(id);
    return label !== undefined && !label.isDeleted;
  });
}

/** Returns the records to write when the label editor of a single task is saved. */
export function updateTaskLabels({
  taskLabelsIds,
  labelsUpdates,
  clientSyncCounter,
  labels,
  task,
}: TaskLabelsUpdate): { label: LabelRecord[]; task: TaskRecord[] | undefined } {
  const store = { label: labels, clientSyncCounter };
  const { label } = updateLabels({ labelModelViews: labelsUpdates ?? [], store });
  const value = omitDeletedLabels(taskLabelsIds, label, labels);
  if (areArraysTaskLabelsSameMembers(task.labels, value)) return { label, task: undefined };
  return { label, task: [updateTask({ model: task, key: 'labels', value, clientSyncCounter })] };
}

/**
 * Splits the selected labels into those to add to every task and those that stay only on the tasks that
 * already have them.
 */
export function getBatchTasksLabelsIdUpdates({
  labelsIds,
  mixedSelectionLabels,
  updatesByLabels,
  store,
}: BatchChoice & {
  updatesByLabels?: { readonly label: readonly LabelRecord[] } | undefined;
  store: { readonly label: Labels };
}): { addLabelsToAll: Set<string>; ignoreExistLabels: Set<string> } {
  const chosen = omitDeletedLabels(labelsIds, updatesByLabels?.label ?? [], store.label);
  const mixed = new Set(mixedSelectionLabels);
  return {
    addLabelsToAll: new Set(chosen.filter((id) => !mixed.has(id))),
    ignoreExistLabels: new Set(chosen.filter((id) => mixed.has(id))),
  };
}

/** Returns the records to write when the label editor of several selected tasks is saved. */
export function updateTasksLabels({
  tasksIds,
  labelsModelViewsUpdates,
  store,
  ...choice
}: TasksLabelsUpdate): {
  updates: SyncUpdates | undefined;
  analyticsExtras: LabelChangeCounts[];
} {
  const { clientSyncCounter } = store;
  const { label } = updateLabels({ labelModelViews: labelsModelViewsUpdates ?? [], store });
  const { addLabelsToAll, ignoreExistLabels } = getBatchTasksLabelsIdUpdates({
    ...choice,
    updatesByLabels: { label },
    store,
  });
  const task: TaskRecord[] = [];
  const analyticsExtras: LabelChangeCounts[] = [];
  for (const taskId of new Set(tasksIds)) {
    const model = store.task.get(taskId);
    if (!model) continue;
    const value = [...addLabelsToAll, ...model.labels.filter((id) => ignoreExistLabels.has(id))];
    if (areArraysTaskLabelsSameMembers(model.labels, value)) continue;
    task.push(updateTask({ model, key: 'labels', value, clientSyncCounter }));
    const kept = model.labels.filter((id) => value.includes(id)).length;
    analyticsExtras.push({
      extra_double1: value.length,
      extra_double2: value.length - kept,
      extra_double3: model.labels.length - kept,
    });
  }
  return { updates: label.length + task.length > 0 ? { label, task } : undefined, analyticsExtras };
}
