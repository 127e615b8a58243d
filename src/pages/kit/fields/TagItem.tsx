/*
 * Renders a tag as a pill that contains its name or as an empty circle, and passes the colour to
 * the stylesheet as the custom property `--label`.
 */
import type { CSSProperties } from 'react';
import { classNames } from './classNames';
import './TagItem.css';

export interface TagItemProps {
  tag: { name: string; color: string };
  size?: 'default' | 'sm' | undefined;
  /** A circle tells its name to those who point at it or listen. */
  shape?: 'pill' | 'circle' | undefined;
}

export function TagItem({ tag: { name, color }, size = 'default', shape = 'pill' }: TagItemProps) {
  // The circle has no text, so it needs an image role and a label to be announced.
  const isCircle = shape === 'circle';
  return (
    <span
      className={classNames('TagItem', size === 'sm' && 'TagItem--sizeSm', isCircle && 'TagItem--circle')}
      style={{ '--label': color } as CSSProperties}
      title={name}
      role={isCircle ? 'img' : undefined}
      aria-label={isCircle ? name : undefined}
      data-private="lipsum"
    >
      {!isCircle && <bdi>{name}</bdi>}
    </span>
  );
}
