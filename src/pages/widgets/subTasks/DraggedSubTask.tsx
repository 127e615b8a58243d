import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import { SubTaskRow } from './SubTaskRow';

interface DraggedSubTaskProps {
  title: string;
  isChecked: boolean;
}

/** The copy of a sub-task or checklist item that follows the pointer during a drag. */
export function DraggedSubTask({ title, isChecked }: DraggedSubTaskProps) {
  return (
    <SubTaskRow isLifted isChecked={isChecked} mark={<TaskItemCheckbox size="small" checked={isChecked} />}>
      <span dir="auto" data-private="lipsum">
        {title}
      </span>
    </SubTaskRow>
  );
}
