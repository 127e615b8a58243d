/*
 * Lays out the header row and turns drags and key presses into changes of the column order. The
 * order, the widths and the functions that change them come from tableColumns; only the key of the
 * dragged column is kept here. A drag stores that key to show a copy of the name in the drag
 * layer, and a drop clears it and calls move with both keys. Keyboard moves go through moveByStep
 * and are announced.
 */
import type { CollisionDetection } from '@dnd-kit/core';
import { horizontalListSortingStrategy, SortableContext } from '@dnd-kit/sortable';
import { useState } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import type { TableViewColumn } from '../../../../../model/config/TABLE_VIEW_CONFIG';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../../data/boards/useTeamBoardPermissions';
import { DragArea } from '../../../../kit/drag/DragArea';
import { DragLayer } from '../../../../kit/drag/DragLayer';
import { measuringConfig } from '../../../../kit/drag/dragDefaults';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';
import { announce } from '../../../../kit/utils/announce';
import { BoardTableMenu } from './BoardTableMenu';
import { BoardTableSortableHeaderCell } from './BoardTableSortableHeaderCell';
import { ColumnNameField } from './ColumnNameField';
import type { TableColumns } from './useTableColumns';
import './BoardTableViewHeader.css';

const { getKey, isCustomField, isSortable } = tableViewColumnHelpers;

/** Finds the header cell whose centre is nearest along the row. */
const closestColumn: CollisionDetection = ({ droppableRects, collisionRect }) => {
  // Only horizontal positions count, so a pointer that strays above or below the row still finds a
  // column. A dragged cell at 120 that is 100 wide has its centre at 170: a column from 100 to 200
  // is 20 away, and one from 0 to 100 is 120 away.
  const centre = collisionRect.left + collisionRect.width / 2;
  const getDistance = (id: string | number) => {
    const { left = 0, width = 0 } = droppableRects.get(id) ?? {};
    return Math.abs(left + width / 2 - centre);
  };
  // The nearest comes first, since the drag library takes the first collision as the drop target.
  // The keys are spread into a new array, so sorting leaves the map untouched.
  return [...droppableRects.keys()].sort((a, b) => getDistance(a) - getDistance(b)).map((id) => ({ id }));
};

interface BoardTableViewHeaderProps {
  board: BoardRecord;
  tableColumns: TableColumns;
}

/** The names of the columns. Columns are moved and resized here. */
export function BoardTableViewHeader({ board, tableColumns }: BoardTableViewHeaderProps) {
  const { columns, fields, move, moveByStep, resize, endResize, cancelResize } = tableColumns;
  const { formatMessage } = useI18n();
  // Two separate permissions apply: editing the board allows moving and resizing, while managing
  // custom fields allows renaming them in the header.
  const { canUserEditBoard, canManageCustomFields } = useTeamBoardPermissions(board);
  const [draggedKey, setDraggedKey] = useState<string | null>(null);

  // A custom field that isn't in fields gives an empty name instead of failing.
  const getName = (column: TableViewColumn) =>
    isCustomField(column)
      ? (fields[column.customFieldId]?.name ?? '')
      : formatMessage(`_.tableView.columns.${column.name}`);
  // Undefined when nothing is dragged, and also when the dragged column disappears meanwhile,
  // which leaves the drag layer empty.
  const dragged = columns.find((column) => getKey(column) === draggedKey);
  const moveWithKeys = useStableCallback((key: string, step: number) => {
    const index = columns.findIndex((column) => getKey(column) === key);
    const column = columns[index];
    // Announced only if the move succeeded. The index is from before the move and starts at 0, so
    // a column at index 2 moved by -1 is announced at position 2.
    if (column && moveByStep(key, step)) announce(`${getName(column)}: ${index + step + 1}`);
  });
  return (
    <thead className="BoardTableViewHeader">
      <tr className="BoardTableViewHeader__row">
        <DragArea
          collisionDetection={closestColumn}
          measuring={measuringConfig}
          onDragStart={({ active }) => setDraggedKey(String(active.id))}
          onDragCancel={() => setDraggedKey(null)}
          onDragEnd={({ active, over }) => {
            setDraggedKey(null);
            // Without a target the order stays as it was. Ids are converted because the library
            // also allows numbers.
            if (over) move(String(active.id), String(over.id));
          }}
        >
          <SortableContext
            items={columns.filter(isSortable).map(getKey)}
            strategy={horizontalListSortingStrategy}
            disabled={!canUserEditBoard}
          >
            {columns.map((column) => {
              // Undefined for fixed columns and for fields that can't be found. The header then
              // falls back to the plain name.
              const field = isCustomField(column) ? fields[column.customFieldId] : undefined;
              return (
                <BoardTableSortableHeaderCell
                  key={getKey(column)}
                  column={column}
                  name={getName(column)}
                  disabled={!canUserEditBoard}
                  onMove={moveWithKeys}
                  onResize={resize}
                  onResizeEnd={endResize}
                  onResizeCancel={cancelResize}
                >
                  {field && canManageCustomFields && <ColumnNameField field={field} />}
                </BoardTableSortableHeaderCell>
              );
            })}
          </SortableContext>
          <DragLayer>
            {dragged && (
              <div className="BoardTableViewHeader__dragged">
                <span className="u-cut" dir="auto">
                  {getName(dragged)}
                </span>
              </div>
            )}
          </DragLayer>
        </DragArea>
        <BoardTableMenu board={board} />
      </tr>
    </thead>
  );
}
