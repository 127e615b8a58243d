import { type ReactNode, type SyntheticEvent, use } from 'react';
import { classNames } from '../../../kit/utils/classNames';
import { CalendarItemActionsContext, getCalendarItemId } from './CalendarItemActions';
import type { MyCalendarItemProps } from './MyCalendarItemProps';
import './MyCalendarItem.css';

interface CalendarTileProps
  extends Pick<
    MyCalendarItemProps,
    'item' | 'isOver' | 'isInDragOverlay' | 'hasStartMarker' | 'hasEndMarker' | 'style'
  > {
  className: string;
  isDraggable: boolean;
  hasMenu: boolean;
  title: ReactNode;
  /** Read out after the title. */
  description?: string | undefined;
  before?: ReactNode;
  after?: ReactNode;
}

const MOVE_KEYS = 'Alt+ArrowUp Alt+ArrowDown Alt+ArrowLeft Alt+ArrowRight';

/** React also bubbles events from menus and dialogs, which are rendered in portals, to the tile. */
const isFromTile = ({ currentTarget, target }: SyntheticEvent) => currentTarget.contains(target as Node);

/** The frame of every tile: a click opens the item, and the pointer or the arrow keys move it. */
export function CalendarTile({
  item,
  className,
  isOver,
  isInDragOverlay,
  hasStartMarker,
  hasEndMarker,
  style,
  isDraggable,
  hasMenu,
  title,
  description,
  before,
  after,
}: CalendarTileProps) {
  const actions = use(CalendarItemActionsContext);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the tile only enlarges the title button.
    <div
      className={classNames(
        'MyCalendarItem',
        isOver && 'MyCalendarItem--isOver',
        isInDragOverlay && 'MyCalendarItem--isDragOverlay',
        hasStartMarker && 'MyCalendarItem--hasStartMarker',
        hasEndMarker && 'MyCalendarItem--hasEndMarker',
        className,
      )}
      style={style}
      data-item-id={getCalendarItemId(item)}
      onClick={(event) => {
        if (!isFromTile(event)) return;
        event.stopPropagation();
        actions?.open(item);
      }}
      onContextMenu={hasMenu ? (event) => isFromTile(event) && actions?.openMenu(item, event) : undefined}
      onPointerDown={
        isDraggable ? (event) => isFromTile(event) && actions?.startDrag(item, event) : undefined
      }
      onKeyDown={isDraggable ? (event) => isFromTile(event) && actions?.moveByKey(item, event) : undefined}
    >
      {before}
      <button
        type="button"
        className="MyCalendarItem__title"
        dir="auto"
        data-private="lipsum"
        data-row-focus
        aria-description={description}
        aria-keyshortcuts={isDraggable ? MOVE_KEYS : undefined}
      >
        {title}
      </button>
      {after}
    </div>
  );
}
