import { type ReactNode, useMemo } from 'react';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useGlobalShortcut } from '../../navigation/shortcuts/useGlobalShortcut';

interface TasksRouteKeyboardShortcutsProps {
  toggleBatchMode: () => void;
  /** When omitted, the shortcut that clears completed tasks is not registered. */
  clearCompleted?: (() => void) | undefined;
  isDisabled?: boolean | undefined;
  children: ReactNode;
}

/** Registers the shortcuts that task and card views have in common. */
export function TasksRouteKeyboardShortcuts({
  toggleBatchMode,
  clearCompleted,
  isDisabled = false,
  children,
}: TasksRouteKeyboardShortcutsProps) {
  const toggle = useGlobalShortcut('TASK_BATCH_EDITING_TOGGLE', toggleBatchMode);
  const clear = useGlobalShortcut('CLEAR_COMPLITED_TASKS', () => clearCompleted?.());
  const canClear = clearCompleted !== undefined;
  const shortcuts = useMemo(() => {
    if (isDisabled) return [];
    return canClear ? [toggle, clear] : [toggle];
  }, [isDisabled, canClear, toggle, clear]);
  // The scope stays mounted while disabled, so that the children keep their state.
  return <KeyboardShortcutsGlobal shortcuts={shortcuts}>{children}</KeyboardShortcutsGlobal>;
}
