import { useRef } from 'react';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';

/** What a field needs to edit a task's title or note. `onEdited` runs when the field is left after typing. */
export function useTaskText(id: string, key: 'title' | 'note', storedValue: string, onEdited: () => void) {
  const updateTasks = useSyncUpdateTasks();
  const isEdited = useRef(false);
  const { value, setValue, flush } = useDeferUpdate({
    storedValue,
    // The words of a date may leave the title a moment after the task was added and shown.
    followsStore: key === 'title',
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
