/*
 * Groups tasks under their labels, where one task can belong to several columns at once because
 * groupBy may return several IDs. The label list drives both the columns and the check for which
 * label IDs still count. No reposition handler is passed on, so cards stay where they are.
 */
import { type CSSProperties, useCallback, useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { EMPTY_TAGS_FAKE_ID, EMPTY_TAGS_I18N_KEY } from '../../../data/taskGroups/createLabelGrouping';
import { useSyncAllMyTasks } from '../../../data/tasks/useSyncAllMyTasks';
import { useNow2 } from '../../../kit/hooks/useNow2';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import type { ColumnAddOptions } from './ColumnAddTask';
import { type MulticolumnTasksProps, MulticolumnTasksView } from './MulticolumnTasksView';
import './MulticolumnTasksByLabel.css';

const ADD_OPTIONS: ColumnAddOptions = {
  source: 'allmytasks',
  // The column for unlabelled tasks has a made-up ID that must not be stored as a label, so it
  // becomes null.
  getLabelId: (groupId) => (groupId === EMPTY_TAGS_FAKE_ID ? null : groupId),
};

/** Shows all tasks with one column for each label and one for tasks without labels. */
export function MulticolumnTasksByLabel(props: MulticolumnTasksProps) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  const labels = useSyncLabels();
  // A Map keeps insertion order, so the column without labels comes first and the others follow in
  // the order of the label list.
  const groups = useMemo(() => {
    const columns = [
      { id: EMPTY_TAGS_FAKE_ID, title: formatMessage(EMPTY_TAGS_I18N_KEY), isNoTagsGroup: true },
      ...labels.map(({ id, name }) => ({ id, title: name, isNoTagsGroup: false })),
    ];
    return new Map(columns.map((column) => [column.id, { ...column, subtitle: null, position: null }]));
  }, [labels, formatMessage]);
  const groupBy = useCallback(
    (task: TaskRecord) => {
      // A task can still hold the ID of a label that was deleted on another device.
      const ids = task.labels.filter((id) => groups.has(id));
      // With columns for b and c, a task labelled a and b goes to b only, while a task labelled
      // just a goes to the column for unlabelled tasks.
      return ids.length > 0 ? ids : EMPTY_TAGS_FAKE_ID;
    },
    [groups],
  );
  const renderTitle = ({ id, title, isNoTagsGroup }: MultiColumnGroup) => {
    if (isNoTagsGroup) return title;
    // The colour reaches the stylesheet through a custom property. The cast is needed because
    // CSSProperties doesn't declare such names.
    const style = { '--label': labels.find((label) => label.id === id)?.color } as CSSProperties;
    return (
      <span className="MulticolumnTasksByLabel__title" style={style}>
        #{title}
      </span>
    );
  };

  return (
    <MulticolumnTasksView
      {...props}
      tasks={useSyncAllMyTasks()}
      groups={groups}
      groupBy={groupBy}
      addOptions={ADD_OPTIONS}
      renderTitle={renderTitle}
      filterNow={now}
      hasBreadcrumbs
    />
  );
}
