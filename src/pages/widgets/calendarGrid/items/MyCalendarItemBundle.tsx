/*
 * Draws one button with a count in place of several items, and a popover that lists them as
 * ordinary tiles. The parent owns the open state: the button, the close button and the popover
 * only ask for a change through `onOpenChange`. The first item stands for the group, because its
 * times describe the button to screen readers and also bound the row inside the popover.
 */
import { type CSSProperties, use, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { computeAllDayLayout } from '../computeAllDayLayout';
import { MultidayRow } from '../MultidayRow';
import { CalendarItemActionsContext, getCalendarItemId } from './CalendarItemActions';
import './MyCalendarItemBundle.css';

interface MyCalendarItemBundleProps {
  /** They start together or soon after the first one. */
  items: readonly MyCalendarEvent[];
  /** Places the button in its column. */
  style: CSSProperties;
  now: number;
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
}

/** Stands for tasks and cards that have no room side by side, and lists them on a click. */
export function MyCalendarItemBundle({ items, style, now, isOpen, onOpenChange }: MyCalendarItemBundleProps) {
  const { formatMessage, formatNumber } = useI18n();
  const actions = use(CalendarItemActionsContext);
  const button = useRef<HTMLButtonElement>(null);
  const [hasPopover, setHasPopover] = useState(false);
  // Setting state during render makes React render again at once, before the children. The flag
  // never returns to false, so the popover is first mounted when it is needed and then stays
  // mounted, hidden by `isVisible`, after closing.
  if (isOpen && !hasPopover) setHasPopover(true);
  const [first] = items;
  // An empty list draws nothing. This return has to stay below the hooks, which must run in the
  // same order on each render.
  if (!first) return null;
  const { startDateTime, endDateTime } = first;
  const text = formatMessage('AppHeaderSearch.searchGroups.tasks');
  return (
    <>
      <button
        ref={button}
        type="button"
        className="MyCalendarItemBundle"
        style={style}
        data-row-focus
        data-item-ids={items.map(getCalendarItemId).join(' ')}
        aria-description={actions?.describeTime(first)}
        aria-expanded={isOpen}
        onClick={() => onOpenChange(!isOpen)}
      >
        <span className="MyCalendarItemBundle__count">{formatNumber(items.length)}</span>
        <span className="u-cut">{text}</span>
      </button>
      {hasPopover && (
        <PickerPopover
          from={button}
          isVisible={isOpen}
          label={text}
          position="bottom"
          offset={4}
          onClose={() => onOpenChange(false)}
        >
          <div className="MyCalendarItemBundle__items">
            <CloseButton size="small" onClick={() => onOpenChange(false)} />
            <MultidayRow
              itemLanes={computeAllDayLayout(items, { startDateTime, endDateTime })}
              startDateTime={startDateTime}
              endDateTime={endDateTime}
              now={now}
              showOutOfBoundsEndMarker={false}
              maxRows={items.length}
            />
          </div>
        </PickerPopover>
      )}
    </>
  );
}
