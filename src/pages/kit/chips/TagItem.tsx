import type { CSSProperties } from 'react';
import { classNames } from '../utils/classNames';
import './TagItem.css';

export interface TagItemProps {
  tag: { name: string; color: string | null };
  size?: 'default' | 'sm' | undefined;
  /** "circle" shows the name only on hover. */
  shape?: 'pill' | 'circle' | undefined;
}

export function TagItem({ tag: { name, color }, size = 'default', shape = 'pill' }: TagItemProps) {
  return (
    <span
      className={classNames(
        'TagItem',
        size === 'sm' && 'TagItem--sizeSm',
        shape === 'circle' && 'TagItem--circle',
      )}
      style={{ '--label': color } as CSSProperties}
      title={name}
      dir="auto"
      data-private="lipsum"
    >
      {name}
    </span>
  );
}
