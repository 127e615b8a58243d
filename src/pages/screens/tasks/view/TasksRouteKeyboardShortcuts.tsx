/*
 * Turns two callbacks, toggling batch mode and clearing completed tasks, into global shortcuts
 * that are provided around the children.
 */
import { type ReactNode, useMemo } from 'react';
import { KeyboardShortcutsGlobal } from '../../../kit/keys/KeyboardShortcutsGlobal';
import { useGlobalShortcut } from '../../../navigation/shortcuts/useGlobalShortcut';

interface TasksRouteKeyboardShortcutsProps {
  toggleBatchMode: () => void;
  clearCompleted: () => void;
  children: ReactNode;
}

/** The keys of every task view. */
export function TasksRouteKeyboardShortcuts({
  toggleBatchMode,
  clearCompleted,
  children,
}: TasksRouteKeyboardShortcutsProps) {
  const toggle = useGlobalShortcut('TASK_BATCH_EDITING_TOGGLE', toggleBatchMode);
  const clear = useGlobalShortcut('CLEAR_COMPLITED_TASKS', clearCompleted);
  // Keeps one array while both shortcuts are unchanged, so `KeyboardShortcutsGlobal` does not get
  // a new prop on every render.
  const shortcuts = useMemo(() => [toggle, clear], [toggle, clear]);
  return <KeyboardShortcutsGlobal shortcuts={shortcuts}>{children}</KeyboardShortcutsGlobal>;
}
