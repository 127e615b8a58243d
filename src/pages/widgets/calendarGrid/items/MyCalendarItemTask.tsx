/*
 * Draws a task as a calendar tile with a checkbox, and with a remove button once the task is
 * ticked. The status moves from UNCHECKED to CHECKED through the checkbox, and from CHECKED to
 * DONE through the remove button. Both steps go through the shared actions, and the tile shows
 * whatever status the item then has.
 */
import { Repeat, X } from 'lucide-react';
import { use } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { classNames } from '../../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { TaskItemCheckbox } from '../../checkbox/TaskItemCheckbox';
import { CalendarItemActionsContext } from './CalendarItemActions';
import { CalendarTile } from './CalendarTile';
import type { MyCalendarItemProps } from './MyCalendarItemProps';

type MyCalendarItemTaskProps = MyCalendarItemProps & { item: Extract<MyCalendarEvent, { type: 'task' }> };

export function MyCalendarItemTask({
  showTime = false,
  isDraggable = true,
  ...tileProps
}: MyCalendarItemTaskProps) {
  const { formatMessage } = useI18n();
  const { item, isInDragOverlay } = tileProps;
  const actions = use(CalendarItemActionsContext);
  const { id, title, status } = item.entity;
  // DONE counts as checked too, so unticking a task in either state sets it back to UNCHECKED. A
  // checked task has no context menu.
  const isChecked = status !== TaskStatus.UNCHECKED;
  // Shown only on the copy that follows the pointer, and only with `showTime`; in the grid, the
  // time reaches screen readers through the description.
  const time = actions?.formatTime(item.startDateTime);
  return (
    <CalendarTile
      {...tileProps}
      // A task has a time but no length, so it never continues on the next day.
      hasEndMarker={false}
      className={classNames('MyCalendarItem--task', isChecked && 'MyCalendarItem--isChecked')}
      isDraggable={isDraggable}
      hasMenu={!isChecked}
      title={title}
      description={actions?.describeTime(item)}
      before={
        <span onPointerDown={preventParentDrag} className="MyCalendarItem__checkbox">
          <TaskItemCheckbox
            size="small"
            theme="secondary"
            tabIndex={-1}
            checked={isChecked}
            onClick={(next) => actions?.setTaskStatus(id, next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED)}
          />
        </span>
      }
      after={
        <>
          {isInDragOverlay && showTime && <time>{time}</time>}
          {status === TaskStatus.CHECKED && !isInDragOverlay && (
            <button
              type="button"
              className="MyCalendarItem__remove"
              tabIndex={-1}
              aria-label={formatMessage('_.buttons.delete')}
              onPointerDown={preventParentDrag}
              onClick={(event) => {
                // The button lies inside the tile, whose click handler would otherwise open the
                // task.
                event.stopPropagation();
                // The button is drawn only for CHECKED, so it vanishes after this click, and the
                // second click of a double click would land on whatever is then under the pointer.
                ignoreDoubleClick();
                // The task still counts as checked afterwards, so its checkbox stays ticked.
                actions?.setTaskStatus(id, TaskStatus.DONE);
              }}
            >
              <X className="u-small-icon" aria-hidden />
            </button>
          )}
          {isTaskRecurring(item.entity, Date.now()) && <Repeat className="u-small-icon" aria-hidden />}
        </>
      }
    />
  );
}
