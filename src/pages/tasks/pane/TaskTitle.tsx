/*
 * Edits the title of a task in place and writes it to the sync store. Each change goes into the
 * typed state for display and, if valid, into a ref that waits for the timer. The timer, leaving
 * the field and unmounting all end in the same commit, which empties the ref, so one text is
 * written once.
 */
import { type KeyboardEvent, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../auth/AnalyticsProvider';
import { useSyncContext } from '../../data/store/SyncContext';
import { isTaskFieldValid } from '../../data/updates/isTaskFieldValid';
import { updateTask } from '../../data/updates/updateTask';
import { DynamicTextArea, DynamicTextAreaTheme } from '../../kit/fields/DynamicTextArea';
import { useUnmount } from '../../kit/hooks/useUnmount';
import './TaskTitle.css';

/** Milliseconds without a key after which what was typed is kept. */
const COMMIT_DELAY = 1000;

/** The name of a task, which can be typed over. Give it the task's id as its key. */
export function TaskTitle({ task, disabled }: { task: TaskRecord; disabled: boolean }) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const client = useSyncContext();
  /** Null while the stored title stands. */
  const [typed, setTyped] = useState<string | null>(null);
  // Valid text not yet written; undefined when nothing waits. A ref, so that commit sees the
  // latest text whichever render it came from.
  const pending = useRef<string>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const commit = () => {
    clearTimeout(timer.current);
    const value = pending.current;
    pending.current = undefined;
    // Reads the store at the moment of writing, since the task may have changed or gone while the
    // timer ran.
    const { task: tasks, clientSyncCounter } = client.read();
    const model = tasks.get(task.id);
    if (value === undefined || !model || model.title === value) return;
    client.update({ task: [updateTask({ model, key: 'title', value, clientSyncCounter })] });
  };
  // A field that closes within the delay would otherwise lose its last words.
  useUnmount(commit);

  const change = (title: string) => {
    setTyped(title);
    clearTimeout(timer.current);
    // Invalid text also drops the valid text before it, so a half-finished edit is not stored.
    pending.current = isTaskFieldValid('title', title) ? title : undefined;
    if (pending.current !== undefined) timer.current = setTimeout(commit, COMMIT_DELAY);
  };
  const leave = () => {
    if (typed !== null) analytics?.track('renamed_task', { extra_str1: task.id });
    commit();
    // Back to the stored title, which also discards text that was invalid.
    setTyped(null);
  };
  const endOnEnter = (event: KeyboardEvent<HTMLTextAreaElement>) => {
    // While an input method is composing, Enter confirms the characters and must not end the edit.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // The blur runs leave, which commits.
    event.currentTarget.blur();
  };

  return (
    <DynamicTextArea
      className="TaskTitle"
      theme={DynamicTextAreaTheme.MINIMAL}
      aria-label={formatMessage('_.tableView.columns.title')}
      dir="auto"
      maxLength={TASK_TITLE_MAX_LENGTH}
      disabled={disabled}
      value={typed ?? task.title}
      onChange={change}
      onBlur={leave}
      onKeyDown={endOnEnter}
    />
  );
}
