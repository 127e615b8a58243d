import type { CSSProperties } from 'react';
import { TagItem } from '../../kit/chips/TagItem';
import './TaskItemLables.css';

const MAX_DOTS = 5;

interface TaskItemLablesProps {
  labels: readonly { readonly id: string; readonly color: string | null; readonly name: string }[];
  /** Pass false if an enclosing tooltip already shows the name. */
  hasTitles?: boolean | undefined;
  theme?: 'default' | 'card' | undefined;
}

/** Shows a task's labels as coloured dots or, on a card, as chips with their names. */
export function TaskItemLables({ labels, hasTitles = true, theme = 'default' }: TaskItemLablesProps) {
  if (theme === 'card') {
    return (
      <span className="TaskItemLables TaskItemLables--themeCard">
        {labels.map((label) => (
          <TagItem key={label.id} tag={label} size="sm" />
        ))}
      </span>
    );
  }
  return (
    <span className="TaskItemLables">
      {labels.slice(0, MAX_DOTS).map(({ id, color, name }) => (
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
