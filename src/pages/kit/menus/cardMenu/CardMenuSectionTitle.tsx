/*
 * Renders a section heading as an `h3`, with an optional accessory after it in the same `div`.
 */
import type { ReactNode } from 'react';
import { classNames } from '../../utils/classNames';
import './CardMenuSectionTitle.css';

interface CardMenuSectionTitleProps {
  children?: ReactNode;
  /** Rendered next to the heading. */
  accessory?: ReactNode;
  /**
   * Added to the component's own classes, not used in place of them.
   */
  className?: string | undefined;
}

export function CardMenuSectionTitle({ children, accessory, className }: CardMenuSectionTitleProps) {
  return (
    <div
      className={classNames(
        'CardMenuSectionTitle',
        !!accessory && 'CardMenuSectionTitle--hasAccessory',
        className,
      )}
    >
      <h3>{children}</h3>
      {accessory}
    </div>
  );
}
