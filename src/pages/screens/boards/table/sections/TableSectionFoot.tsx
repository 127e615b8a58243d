import { memo } from 'react';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { useBoardTable } from '../BoardTableContext';
import { getFootId } from '../tableRows';
import type { TableRowProps } from './TableRowSection';
import { TableViewAddCard } from './TableViewAddCard';
import './TableSectionFoot.css';

interface TableSectionFootProps extends TableRowProps {
  isCollapsed: boolean;
  onCardAdd: (card: CardRecord) => void;
}

/** The last row of a section, for adding a card. The gap to the next section is a part of it. */
export const TableSectionFoot = memo(function TableSectionFoot({
  sectionId,
  index,
  start,
  measure,
  isCollapsed,
  onCardAdd,
}: TableSectionFootProps) {
  const { isEditable } = useBoardTable();
  return (
    <tr
      ref={measure}
      className="TableSectionFoot"
      style={{ insetBlockStart: start }}
      aria-rowindex={index + 2}
      data-index={index}
      data-item-id={getFootId(sectionId)}
      onFocus={({ currentTarget }) => currentTarget.scrollIntoView({ block: 'nearest' })}
    >
      <td className="TableSectionFoot__cell">
        {/* The field stays mounted while it is hidden, as it may hold a draft. */}
        <div hidden={isCollapsed}>
          {isEditable ? (
            <TableViewAddCard sectionId={sectionId} onCardAdd={onCardAdd} />
          ) : (
            <div className="TableSectionFoot__end" />
          )}
        </div>
      </td>
    </tr>
  );
});
