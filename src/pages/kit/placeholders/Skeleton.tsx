/*
 * Renders a stack of equal blocks in place of text, hidden from screen readers.
 */
import { range } from 'es-toolkit';
import { classNames } from '../utils/classNames';
import './Skeleton.css';

interface SkeletonProps {
  /**
   * With 3, `range` gives 0, 1 and 2, which serve as keys; with 0, the container is empty.
   */
  count?: number | undefined;
  /** The CSS height of each line. */
  height?: string | undefined;
  className?: string | undefined;
  /**
   * Goes on each line, whereas `className` goes on the container.
   */
  lineClassName?: string | undefined;
}

/** Placeholder lines shown while content is loading. */
export function Skeleton({ count = 1, height = '16px', className, lineClassName }: SkeletonProps) {
  return (
    <div className={classNames('Skeleton', className)} aria-hidden>
      {range(count).map((line) => (
        <div
          key={line}
          className={classNames('Skeleton__line', lineClassName)}
          style={{ blockSize: height }}
        />
      ))}
    </div>
  );
}
