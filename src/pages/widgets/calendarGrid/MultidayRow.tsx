import { differenceInCalendarDays } from 'date-fns';
import { type CSSProperties, Fragment, memo, useMemo } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { getMidnight } from '../../data/tasks/localDates';
import { getLastMoment } from './computeAllDayLayout';
import { getCalendarItemId } from './items/CalendarItemActions';
import { isItemOver } from './items/isItemOver';
import { MyCalendarItem } from './items/MyCalendarItem';
import type { MyCalendarItemProps } from './items/MyCalendarItemProps';
import './MultidayRow.css';

interface MultidayRowProps {
  itemLanes: readonly (readonly MyCalendarEvent[])[];
  /** The midnight of the first day and the last millisecond of the last day. */
  startDateTime: number;
  endDateTime: number;
  now: number;
  showOutOfBoundsStartMarker?: boolean | undefined;
  showOutOfBoundsEndMarker?: boolean | undefined;
  maxRows: number;
  /** Called with the midnight of the day whose remaining items the user wants to see. */
  onShowMoreClick?: ((day: number) => void) | undefined;
}

interface PlacedItem {
  readonly item: MyCalendarEvent;
  readonly lane: number;
  /** The first column, from 0, and the number of columns. */
  readonly start: number;
  readonly span: number;
}

/** Finds the columns of each item, and the items of each day. */
function placeItems({ itemLanes, startDateTime, endDateTime }: MultidayRowProps) {
  const dayCount = differenceInCalendarDays(endDateTime, startDateTime) + 1;
  const days: PlacedItem[][] = Array.from({ length: dayCount }, () => []);
  const placed = itemLanes.flatMap((items, lane) =>
    items.map((item): PlacedItem => {
      const start = differenceInCalendarDays(Math.max(startDateTime, item.startDateTime), startDateTime);
      const last = differenceInCalendarDays(Math.min(endDateTime, getLastMoment(item)), startDateTime);
      return { item, lane, start, span: Math.max(last - start, 0) + 1 };
    }),
  );
  for (const entry of placed) {
    for (const day of days.slice(entry.start, entry.start + entry.span)) day.push(entry);
  }
  return { placed, days };
}

/** Draws items that may last several days over a row of days. What doesn't fit is counted below each day. */
export const MultidayRow = memo(function MultidayRow(props: MultidayRowProps) {
  const { itemLanes, startDateTime, endDateTime, now, maxRows, onShowMoreClick } = props;
  const { showOutOfBoundsStartMarker: marksStart = true, showOutOfBoundsEndMarker: marksEnd = true } = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `placeItems` reads only these props.
  const { placed, days } = useMemo(() => placeItems(props), [itemLanes, startDateTime, endDateTime]);
  const renderItem = ({ item, lane, start, span }: PlacedItem, row = lane) => (
    <Tile
      key={getCalendarItemId(item)}
      item={item}
      isOver={isItemOver(item, now)}
      hasStartMarker={marksStart && item.startDateTime < startDateTime}
      hasEndMarker={marksEnd && getLastMoment(item) > endDateTime}
      row={row}
      start={start}
      span={span}
    />
  );
  return (
    <div className="MultidayRow" style={{ '--columns': days.length } as CSSProperties}>
      {placed.filter(({ lane }) => lane < maxRows).map((entry) => renderItem(entry))}
      {days.map((entries, index) => {
        const hiddenCount = entries.length - maxRows;
        if (hiddenCount <= 0) return null;
        const day = getMidnight(startDateTime, index);
        const only = hiddenCount === 1 && entries.find(({ lane, span }) => lane >= maxRows && span === 1);
        return (
          <Fragment key={day}>
            {only ? (
              renderItem(only, maxRows)
            ) : (
              <button
                type="button"
                className="MultidayRow__more"
                style={getGridArea(maxRows, index, 1)}
                onClick={(event) => {
                  event.stopPropagation();
                  onShowMoreClick?.(day);
                }}
              >
                <FormattedMessage id="_.buttons.moreWithCount" values={{ count: hiddenCount }} />
              </button>
            )}
          </Fragment>
        );
      })}
    </div>
  );
});

interface TileProps extends Pick<MyCalendarItemProps, 'item' | 'isOver' | 'hasStartMarker' | 'hasEndMarker'> {
  row: number;
  start: number;
  span: number;
}

/** Keeps the style's identity, so that the item is rendered again only if something about it has changed. */
const Tile = memo(function Tile({ row, start, span, ...props }: TileProps) {
  const style = useMemo(() => getGridArea(row, start, span), [row, start, span]);
  return <MyCalendarItem {...props} showTime={false} style={style} />;
});

function getGridArea(row: number, start: number, span: number): CSSProperties {
  return { gridRow: row + 1, gridColumn: `${start + 1} / span ${span}` };
}
