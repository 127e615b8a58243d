/*
 * Renders a button that looks like a breadcrumb, with an arrow before its content.
 */
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';

interface BreadcrumbBackProps {
  /**
   * Called without the click event. The arrow is hidden from screen readers, so `children` has to
   * name the button.
   */
  onClick: () => void;
  children?: ReactNode;
}

/** A breadcrumb with a back arrow. */
export function BreadcrumbBack({ onClick, children }: BreadcrumbBackProps) {
  return (
    <button
      type="button"
      className="Breadcrumbs__Item Breadcrumbs__Item--isClickable"
      onClick={() => onClick()}
    >
      <ArrowLeft className="rtl-mirror-icon u-small-icon" aria-hidden />
      {children}
    </button>
  );
}
