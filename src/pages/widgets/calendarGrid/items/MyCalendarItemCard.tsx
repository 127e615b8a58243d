/*
 * Draws a card as a calendar tile, with a checkbox or an icon before the title and a repeat icon
 * after it. The card's space decides whether the checkbox appears, and the board's permissions
 * decide whether the card can be ticked or moved. Changes go through the shared calendar actions,
 * so the tile keeps no state of its own.
 */
import { useAtomValue } from 'jotai';
import { Repeat, Users } from 'lucide-react';
import { use } from 'react';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { classNames } from '../../../kit/utils/classNames';
import { TaskItemCheckbox } from '../../checkbox/TaskItemCheckbox';
import { CalendarItemActionsContext } from './CalendarItemActions';
import { CalendarTile } from './CalendarTile';
import type { MyCalendarItemProps } from './MyCalendarItemProps';

type MyCalendarItemCardProps = MyCalendarItemProps & { item: Extract<MyCalendarEvent, { type: 'card' }> };

export function MyCalendarItemCard({
  showTime = false,
  isDraggable = true,
  ...tileProps
}: MyCalendarItemCardProps) {
  // Both stay in `tileProps` as well, because the frame needs them for its own handlers and
  // classes.
  const { item, isInDragOverlay } = tileProps;
  const actions = use(CalendarItemActionsContext);
  const { id, name, isChecked, recurrence } = item.entity;
  const space = useAtomValue(spaceSelectors.byCardId(id));
  const { canEditCards } = useTeamBoardPermissions(useAtomValue(boardSelectors.byCardId(id)));
  // An all-day card has no time to show. Otherwise the time appears only on the copy under the
  // pointer, and only if `showTime` is set.
  const time = item.isAllDay ? undefined : actions?.formatTime(item.startDateTime);
  // The caller's `isDraggable` can only take dragging away, since edit permission is needed too.
  // The span around the checkbox handles the press itself, because the frame starts a drag on
  // pointer down.
  return (
    <CalendarTile
      {...tileProps}
      className={classNames('MyCalendarItem--card', isChecked && 'MyCalendarItem--isChecked')}
      isDraggable={isDraggable && canEditCards}
      hasMenu
      title={name}
      description={actions?.describeTime(item)}
      before={
        space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere ? (
          <span onPointerDown={preventParentDrag} className="MyCalendarItem__checkbox">
            <TaskItemCheckbox
              size="small"
              theme="secondary"
              tabIndex={-1}
              checked={isChecked}
              disabled={!canEditCards}
              onClick={(next) => actions?.setCardChecked(id, next)}
            />
          </span>
        ) : (
          <Users className="u-small-icon" aria-hidden />
        )
      }
      after={
        <>
          {showTime && isInDragOverlay && time && <time>{time}</time>}
          {recurrence && <Repeat className="u-small-icon" aria-hidden />}
        </>
      }
    />
  );
}
