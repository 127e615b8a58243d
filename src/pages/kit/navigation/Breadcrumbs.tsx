/*
 * Lays out breadcrumbs in a container and offers the two kinds of breadcrumb as its own
 * properties.
 */
import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import { BreadcrumbBack } from './BreadcrumbBack';
import { BreadcrumbItem } from './BreadcrumbItem';
import './Breadcrumbs.css';

interface BreadcrumbsProps {
  /** `Breadcrumbs.Item` and `Breadcrumbs.Back` elements. */
  children?: ReactNode;
  className?: string | undefined;
  /**
   * Only 'light' adds a class; 'default' and undefined look the same.
   */
  theme?: 'default' | 'light' | undefined;
}

/** Shows the path to the current item on one line. */
export function Breadcrumbs({ children, className, theme = 'default' }: BreadcrumbsProps) {
  return (
    <div className={classNames('Breadcrumbs', theme === 'light' && 'Breadcrumbs--themeLight', className)}>
      {children}
    </div>
  );
}

// Lets callers write `Breadcrumbs.Item` and `Breadcrumbs.Back` with a single import.
Breadcrumbs.Item = BreadcrumbItem;
Breadcrumbs.Back = BreadcrumbBack;
