import type { CSSProperties } from 'react';
import { classNames } from '../utils/classNames';
import './TagItem.css';

export interface TagItemProps {
  tag: { name: string; color: string | null };
  size?: 'default' | 'sm' | undefined;
  /** A circle shows its name on pointing. */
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
      data-private="lipsum"
    >
      <bdi>{name}</bdi>
    </span>
  );
}
