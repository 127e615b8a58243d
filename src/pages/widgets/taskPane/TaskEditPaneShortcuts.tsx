/*
 * Binds five keyboard shortcuts to the callbacks it is given and registers them together. They
 * apply while the component is mounted, so the parent turns them off by not rendering it.
 */
import { useMemo } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { GLOBAL_KEYBOARD_SHORTCUTS as KEYS } from '../../navigation/shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';

interface TaskEditPaneShortcutsProps {
  onEditTitle: () => void;
  onChangeCategory: () => void;
  onAddLabel: () => void;
  onAddReminder: () => void;
  onAddSubTask: () => void;
}

/** Global shortcuts that open or focus a field of the open task. */
export function TaskEditPaneShortcuts(props: TaskEditPaneShortcutsProps) {
  // The parent creates new callbacks on each render. The stable wrapper keeps one identity and
  // still calls the latest callback.
  const title = useKeyboardShortcut(KEYS.REGION_TASK_EDIT_TITLE, useStableCallback(props.onEditTitle));
  const list = useKeyboardShortcut(
    KEYS.REGION_TASK_CHANGE_CATEGORY,
    useStableCallback(props.onChangeCategory),
  );
  const label = useKeyboardShortcut(KEYS.REGION_TASK_ADD_LABEL, useStableCallback(props.onAddLabel));
  const reminder = useKeyboardShortcut(KEYS.REGION_TASK_ADD_REMINDER, useStableCallback(props.onAddReminder));
  const subTask = useKeyboardShortcut(KEYS.REGION_TASK_ADD_SUBTASK, useStableCallback(props.onAddSubTask));
  // Keeps the same array while its entries are unchanged, so that a plain re-render does not look
  // like a new set of shortcuts.
  const shortcuts = useMemo(
    () => [title, list, label, reminder, subTask],
    [title, list, label, reminder, subTask],
  );
  return <KeyboardShortcutsGlobal shortcuts={shortcuts} />;
}
