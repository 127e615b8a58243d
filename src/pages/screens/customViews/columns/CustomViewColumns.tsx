/*
 * Shows groups of cards as columns that can be reordered by dragging or with Alt and an arrow key.
 * Both ways end in the same move function, which reports the complete new order through
 * onOrderChange. The order isn't kept here, so the columns change places only once the parent
 * passes in new groups. Columns away from the viewport are reduced to their headings, except those
 * that the focus or a drag still needs.
 */
import { type FocusEvent, type KeyboardEvent, useMemo, useRef } from 'react';
import { flushSync } from 'react-dom';
import { EMPTY } from '../../../../base/EMPTY';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomViewGroup } from '../../../data/customViews/CustomViewGroup';
import { DragArea } from '../../../kit/drag/DragArea';
import { DragLayer } from '../../../kit/drag/DragLayer';
import { isBesideView } from '../../../kit/drag/findUnderPointer';
import { scrollNearSides } from '../../../kit/drag/scrollNearEdges';
import { useDrag } from '../../../kit/drag/useDrag';
import { announce } from '../../../kit/utils/announce';
import { ColumnFrame } from '../../../widgets/columns/ColumnFrame';
import { closestColumn } from '../../../widgets/columns/findColumnPlace';
import { type ColumnDrag, MovableColumns } from '../../../widgets/columns/MovableColumns';
import { useColumnKeys } from '../../../widgets/columns/useColumnKeys';
import {
  CustomViewSection,
  type CustomViewSectionSettings,
  SortableCustomViewSection,
} from './CustomViewSection';
import { CustomViewSectionHeading, getHeadingText } from './CustomViewSectionHeading';
import { usePressGuard } from './usePressGuard';
import './CustomViewColumns.css';

interface CustomViewColumnsProps extends CustomViewSectionSettings {
  groups: readonly CustomViewGroup[];
  /** Called with the IDs of all shown columns in their new order. */
  onOrderChange: (ids: readonly string[]) => void;
}

/** The columns of a custom view. Only the columns and cards near the viewport are rendered. */
export function CustomViewColumns({
  groups,
  onOrderChange,
  customViewId,
  layout,
  selectCard,
  subGrouping,
  isDoneStruckOut,
  isSortable,
}: CustomViewColumnsProps) {
  const { direction, formatMessage } = useI18n();
  const settings = useMemo(
    () => ({ customViewId, layout, selectCard, subGrouping, isDoneStruckOut, isSortable }),
    [customViewId, layout, selectCard, subGrouping, isDoneStruckOut, isSortable],
  );
  const view = useRef<HTMLDivElement>(null);
  // Puts a column in the place of another one. An unknown or missing target, or the column itself,
  // leaves the order as it is.
  const move = (id: string, overId: string | null) => {
    const ids = groups.map((group) => group.id);
    const [from, to] = [ids.indexOf(id), ids.indexOf(overId ?? '')];
    if (from === -1 || to === -1 || from === to) return;
    // The target's index is taken before the removal, so a column lands behind its target when
    // moving forwards and before it when moving backwards. With a, b, c, moving a onto c gives b,
    // c, a, and moving c onto a gives c, a, b.
    onOrderChange(ids.toSpliced(from, 1).toSpliced(to, 0, id));
  };
  const { drag, areaProps } = useDrag<ColumnDrag>({
    start: ({ active }) => ({ id: String(active.id), overId: null }),
    move({ id }, point) {
      // Beside the view there is no target, so dropping there changes nothing.
      if (!view.current || isBesideView(view.current, point)) return { id, overId: null };
      return { id, overId: closestColumn(view.current, point)?.dataset.groupId ?? null };
    },
    drop: ({ id, overId }) => move(id, overId),
  });
  const moveByKey = (event: KeyboardEvent) => {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    const target = event.target as Element;
    // The key counts only on the button in a column's title, so that Alt and an arrow keep their
    // usual effect elsewhere.
    if (!step || !event.altKey || !isSortable || !target.matches('.CustomViewSection__title button')) return;
    event.preventDefault();
    const column = target.closest<HTMLElement>('[data-group-id]');
    const index = groups.findIndex(({ id }) => id === column?.dataset.groupId);
    // In a right-to-left layout the next column is on the left, so the step is reversed.
    const newIndex = index + (direction === 'rtl' ? -step : step);
    const [group, neighbour] = [groups[index], groups[newIndex]];
    // At either end there is no neighbour: the first column with a step of -1 would need index -1,
    // which yields undefined.
    if (!group || !neighbour || drag) return;
    // Updates are rendered before this returns, so that the scrolling below can go by the column's
    // new place.
    flushSync(() => {
      move(group.id, neighbour.id);
      announce(`${getHeadingText(group.heading, formatMessage)}: ${newIndex + 1}`);
    });
    column?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  };
  const cardKeys = useColumnKeys({
    groups: groups.map(({ id }) => ({ id, title: '' })),
    groupedItems: { get: (id) => groups.find((group) => group.id === id)?.cards ?? EMPTY },
    draggedItem: drag,
    // Cards can't be moved in a custom view, so these keys serve for navigation and moveItem does
    // nothing.
    isItemSortable: () => false,
    moveItem: () => {},
  });

  // Only the next render reads this, which scrolling causes. A change of focus needs no render of its own.
  const focusedId = useRef('');
  const rememberFocus = ({ target }: FocusEvent) => {
    focusedId.current = target.closest<HTMLElement>('[data-group-id]')?.dataset.groupId ?? '';
  };
  // These columns stay rendered in full even when scrolled out of view. Reducing one to its
  // heading would remove the focused element, or the card that is about to receive the focus.
  const isNeeded = (id: string) =>
    id === focusedId.current || id === drag?.id || id === cardKeys.focusRequest?.groupId;
  const draggedGroup = groups.find(({ id }) => id === drag?.id);
  const pressGuard = usePressGuard();

  return (
    <DragArea
      {...areaProps}
      onFrame={(point, elapsed) => view.current && scrollNearSides(view.current, point, elapsed)}
    >
      <MovableColumns
        {...pressGuard}
        ref={view}
        className="CustomViewColumns"
        columns={groups}
        drag={drag}
        renderColumn={(group, isNearViewport) =>
          isNearViewport || isNeeded(group.id) ? (
            <SortableCustomViewSection
              section={group}
              settings={settings}
              isDragging={group.id === drag?.id}
              focusRequest={cardKeys.focusRequest?.groupId === group.id ? cardKeys.focusRequest : null}
            />
          ) : (
            <ColumnFrame
              className="CustomViewSection"
              header={
                <h2 className="CustomViewSection__title">
                  <CustomViewSectionHeading heading={group.heading} count={group.cards.length} />
                </h2>
              }
            />
          )
        }
        onFocus={rememberFocus}
        onKeyDown={(event) => {
          moveByKey(event);
          cardKeys.onKeyDown(event);
        }}
      />
      <DragLayer>
        {draggedGroup && (
          <div className="CustomViewColumns__dragged" inert>
            <CustomViewSection section={draggedGroup} settings={settings} isDragOverlay />
          </div>
        )}
      </DragLayer>
    </DragArea>
  );
}
