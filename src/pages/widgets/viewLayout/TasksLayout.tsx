import type { ReactNode } from 'react';
import { classNames } from '../../kit/utils/classNames';
import { ScrollStatesContext, useScrollStates } from './scrollStates';
import './TasksLayout.css';

interface TasksLayoutProps {
  toolbar: ReactNode;
  /** A row of filters between the toolbar and the content. */
  filters?: ReactNode;
  contentClassName?: string | undefined;
  /** Identifies how the content is arranged. After a change, it isn't scrolled to where the user left it. */
  layout?: string | number | undefined;
  /** Laid out as a flex row that fills the remaining height. The content provides its own scrolling. */
  children: ReactNode;
}

/** The page frame of every view that shows tasks or cards under a toolbar. */
export function TasksLayout({ toolbar, filters, contentClassName, layout = '', children }: TasksLayoutProps) {
  return (
    <div className="TasksRoute">
      {toolbar}
      {filters}
      <div className={classNames('TasksRoute__tasks', contentClassName)}>
        <ScrollStatesContext value={useScrollStates(layout)}>{children}</ScrollStatesContext>
      </div>
    </div>
  );
}
