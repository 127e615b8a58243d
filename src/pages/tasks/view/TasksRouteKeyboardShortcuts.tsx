/*
 * Binds two global shortcuts to the actions of the current view and gives them to the content
 * inside. Both go through one helper, which leaves the key alone while the user types.
 */
import { type ReactNode, useMemo } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { KeyboardShortcutEntry, KeyboardShortcutHandler } from '../../kit/keys/KeyboardShortcutEntry';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { GLOBAL_KEYBOARD_SHORTCUTS } from '../../shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';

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
  const toggle = useShortcutUnlessTyping(
    GLOBAL_KEYBOARD_SHORTCUTS.TASK_BATCH_EDITING_TOGGLE,
    toggleBatchMode,
  );
  const clear = useShortcutUnlessTyping(GLOBAL_KEYBOARD_SHORTCUTS.CLEAR_COMPLITED_TASKS, clearCompleted);
  // The array keeps its identity until one of the entries changes, so a plain render doesn't hand
  // over a new list.
  const shortcuts = useMemo(() => [toggle, clear], [toggle, clear]);
  return <KeyboardShortcutsGlobal shortcuts={shortcuts}>{children}</KeyboardShortcutsGlobal>;
}

function useShortcutUnlessTyping(text: string, action: () => void): KeyboardShortcutEntry {
  // In an editable element the handler returns 'not-handled' and the action doesn't run. Elsewhere
  // the action runs and its result is returned.
  const handler: KeyboardShortcutHandler = ({ isInEditable }) => (isInEditable ? 'not-handled' : action());
  return useKeyboardShortcut(text, useStableCallback(handler));
}
