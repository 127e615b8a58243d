import { useRef } from 'react';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';

/** Returns the props for a task's title or note field. `onEdited` runs on blur if the user typed. */
export function useTaskText(id: string, key: 'title' | 'note', storedValue: string, onEdited: () => void) {
  const updateTasks = useSyncUpdateTasks();
  const isEdited = useRef(false);
  const { value, setValue, flush } = useDeferUpdate({
    storedValue,
    isValid: (text) => isTaskFieldValid(key, text),
    onCommit: (text) => updateTasks([{ id, key, value: text }]),
  });
  return {
    value,
    onChange(text: string) {
      isEdited.current = true;
      setValue(text);
    },
    onBlur() {
      if (isEdited.current) onEdited();
      isEdited.current = false;
      flush();
    },
  };
}
