import type { ReactNode, Ref } from 'react';
import { classNames } from '../../../../kit/utils/classNames';
import { getWidthProperty } from '../columns/useTableColumns';
import './TableCell.css';

interface TableCellProps {
  /** The key of the column. */
  column: string;
  /** A "th" names its row. Rows inside a cell, such as checklist items, use "div". */
  as?: 'td' | 'th' | 'div' | undefined;
  ref?: Ref<HTMLTableCellElement & HTMLDivElement> | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** A cell that is as wide as its column. The title's cells stay in place while the others scroll sideways. */
export function TableCell({ column, as: Element = 'td', ref, className, children }: TableCellProps) {
  return (
    <Element
      ref={ref}
      scope={Element === 'th' ? 'row' : undefined}
      className={classNames('TableCell', column === 'title' && 'TableCell--isTitle', className)}
      style={{ inlineSize: `var(${getWidthProperty(column)})` }}
      data-column={column}
    >
      {children}
    </Element>
  );
}
