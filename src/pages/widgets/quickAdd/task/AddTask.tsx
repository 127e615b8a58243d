import { LazyModule } from '../../../kit/hooks/LazyModule';
import { type SmartTypeBarOptions, SmartTypeMulticolumn } from '../SmartTypeMulticolumn';
import type { NewTaskInput } from './NewTaskInput';

export const taskFieldModule = new LazyModule(() => import('./SmartTypeField'));

interface AddTaskProps extends SmartTypeBarOptions {
  /** Must create the task with the given ID: a date that is detected after Enter is applied to that ID. */
  onAdd: (task: NewTaskInput) => void;
  /** When omitted, several pasted lines stay one text. */
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
  initialCategoryId?: string | null | undefined;
}

/** The quick-add bar for tasks. It stays open after each Enter, ready for the next task. */
export function AddTask({ onAdd, onAddMultiline, initialCategoryId = null, ...options }: AddTaskProps) {
  return (
    <SmartTypeMulticolumn
      {...options}
      fieldModule={taskFieldModule}
      renderField={({ SmartTypeField }, bar) => (
        <SmartTypeField
          bar={bar}
          initialCategoryId={initialCategoryId}
          bigToolbar={options.showToolbarWhenFocused ?? false}
          onAdd={onAdd}
          onAddMultiline={onAddMultiline}
        />
      )}
    />
  );
}
