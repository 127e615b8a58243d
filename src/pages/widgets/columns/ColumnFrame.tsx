import type { ComponentProps, ReactNode } from 'react';
import { classNames } from '../../kit/utils/classNames';
import './ColumnFrame.css';

interface ColumnFrameProps extends ComponentProps<'section'> {
  header: ReactNode;
  headerProps?: ComponentProps<'header'> | undefined;
  footer?: ReactNode;
  /** Whether the list between the header and the footer has reached its first and its last item. */
  scroll?: { scrolledToTop: boolean; scrolledToBottom: boolean } | undefined;
  /** Whether the column can be dragged by its header. */
  isSortable?: boolean | undefined;
  /** Whether this is the placeholder of the column that is being dragged. */
  isDragging?: boolean | undefined;
  /** Whether this is the copy that follows the pointer. */
  isDragOverlay?: boolean | undefined;
}

/** A column whose header and footer stay in place while the list between them scrolls. */
export function ColumnFrame({
  header,
  headerProps,
  footer,
  scroll,
  isSortable = false,
  isDragging = false,
  isDragOverlay = false,
  className,
  children,
  ...rest
}: ColumnFrameProps) {
  return (
    <section
      {...rest}
      className={classNames(
        'ColumnFrame',
        className,
        isSortable && 'ColumnFrame--isSortable',
        isDragging && 'ColumnFrame--isPlaceholder',
        isDragOverlay && 'ColumnFrame--isDragOverlay',
        scroll?.scrolledToTop === false && 'ColumnFrame--hasMoreAbove',
        scroll?.scrolledToBottom === false && 'ColumnFrame--hasMoreBelow',
      )}
    >
      <header {...headerProps} className="ColumnFrame__head">
        {header}
      </header>
      {children}
      {footer && <footer className="ColumnFrame__foot">{footer}</footer>}
    </section>
  );
}
