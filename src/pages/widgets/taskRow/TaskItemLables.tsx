import type { CSSProperties } from 'react';
import { classNames } from '../../kit/utils/classNames';
import './TaskItemLables.css';

const MAX_DOTS = 5;

interface TaskItemLablesProps {
  labels: readonly { readonly id: string; readonly color: string | null; readonly name: string }[];
  /** Pass false if an enclosing tooltip already shows the name. */
  hasTitles?: boolean | undefined;
  theme?: 'default' | 'card' | undefined;
}

/** Shows a task's labels as coloured dots. */
export function TaskItemLables({ labels, hasTitles = true, theme = 'default' }: TaskItemLablesProps) {
  const shown = theme === 'card' ? labels : labels.slice(0, MAX_DOTS);
  return (
    <span className={classNames('TaskItemLables', theme === 'card' && 'TaskItemLables--themeCard')}>
      {shown.map(({ id, color, name }) => (
        <span
          key={id}
          className="TaskItemLables__dot"
          role="img"
          title={hasTitles ? name : undefined}
          aria-label={name}
          data-private="lipsum"
          style={{ '--label': color } as CSSProperties}
        />
      ))}
    </span>
  );
}
