import type { ReactNode } from 'react';
import { classNames } from '../../kit/utils/classNames';
import './SubTaskRow.css';

interface SubTaskRowProps {
  /** The checkbox, or what stands in its place. */
  mark: ReactNode;
  children: ReactNode;
  end?: ReactNode;
  isChecked?: boolean;
  /** Hangs on the pointer. */
  isLifted?: boolean;
}

/** The shape that sub-tasks, their dragged copy and the row for new ones share. */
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
