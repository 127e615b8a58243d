import type { ReactNode } from 'react';
import { classNames } from '../../kit/utils/classNames';
import './SubTaskRow.css';

interface SubTaskRowProps {
  /** The checkbox or a placeholder for it. */
  mark: ReactNode;
  children: ReactNode;
  end?: ReactNode;
  isChecked?: boolean;
  /** Styles the row as the copy that follows the pointer during a drag. */
  isLifted?: boolean;
}

/** The layout shared by sub-task rows, the drag overlay and the field for adding sub-tasks. */
export function SubTaskRow({ mark, children, end, isChecked, isLifted }: SubTaskRowProps) {
  return (
    <div
      className={classNames(
        'SubTaskRow',
        isChecked && 'SubTaskRow--isChecked',
        isLifted && 'SubTaskRow--isLifted',
      )}
    >
      <span className="SubTaskRow__mark">{mark}</span>
      <div className="SubTaskRow__text">{children}</div>
      {end && <span className="SubTaskRow__end">{end}</span>}
    </div>
  );
}
