/*
 * Renders tracked time as a scrolling table of fixed-height rows. Groups first pass through
 * useHeldGroups, which may keep just-checked cards in place; createTimeReportRows then combines
 * them with the members and the toggled keys into one flat row list. A click on a row's toggle
 * changes the key set, which rebuilds that list.
 */
import { range } from 'es-toolkit';
import { useCallback, useMemo, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import type {
  CustomViewCardEntry,
  CustomViewGroup,
  CustomViewMember,
} from '../../../data/customViews/CustomViewGroup';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { FixedHeightList } from '../../../kit/lists/FixedHeightList';
import { useHeldColumns } from '../../../kit/lists/useHeldOrder';
import { Skeleton } from '../../../kit/placeholders/Skeleton';
import { TimeReportRow } from './TimeReportRow';
import { createTimeReportRows } from './timeReportRows';
import './TasksRouteCustomViewTimeTracker.css';

/** In pixels. */
const ROW_HEIGHT = 48;

interface TasksRouteCustomViewTimeTrackerProps {
  groups: readonly CustomViewGroup[];
  /** Everybody with tracked time, sorted by name. */
  members: readonly CustomViewMember[];
  /**
   * Changes just the column headings in this component. The grouping itself must already be in
   * `groups`.
   */
  isByPerson: boolean;
  isLoading: boolean;
}

/** The table of tracked time, by person or by board. */
export function TasksRouteCustomViewTimeTracker({
  groups,
  members,
  isByPerson,
  isLoading,
}: TasksRouteCustomViewTimeTrackerProps) {
  const { formatMessage } = useI18n();
  // Row keys whose state the user has flipped. It is kept apart from the groups, so it survives
  // new data.
  const [toggled, setToggled] = useState<ReadonlySet<string>>(() => new Set());
  const { shownGroups, listProps } = useHeldGroups(groups);
  // Recomputed when one of the three inputs changes identity, which is why useHeldGroups memoizes
  // its groups.
  const rows = useMemo(
    () => createTimeReportRows(shownGroups, members, toggled),
    [shownGroups, members, toggled],
  );
  const toggle = useStableCallback((key: string) =>
    setToggled((current) => {
      // Copies the set, since React skips an update that returns the same object and the memoized
      // rows would stay stale.
      const next = new Set(current);
      // `delete` returns true if the key was there, so a present key is removed and an absent one
      // added: {a} toggled with b gives {a, b}, and with a gives {}.
      if (!next.delete(key)) next.add(key);
      return next;
    }),
  );
  // Set from the list's scroll position, so the head is marked as soon as the rows are more than 0
  // pixels down.
  const [isScrolled, setIsScrolled] = useState(false);
  const GROUPING = 'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option';
  return (
    <div className="TimeTrackerReport">
      <div className="TimeTrackerReport__head" data-scrolled={isScrolled || undefined}>
        <span>{formatMessage(isByPerson ? `${GROUPING}.person` : `${GROUPING}.task`)}</span>
        <span>
          {formatMessage(isByPerson ? '_.board' : 'AppSidebarCreateCustomViewModal.option.people.title')}
        </span>
        <span>{formatMessage('TasksRouteCustomViewTimeTracker.time')}</span>
      </div>
      <div {...listProps} className="TimeTrackerReport__body" aria-busy={isLoading}>
        {/* It stays below the placeholders, so that a new report keeps the scroll position and the focus. */}
        <FixedHeightList
          className="TimeTrackerReport__rows"
          items={rows}
          rowHeight={ROW_HEIGHT}
          getKey={({ key }) => key}
          onScroll={({ currentTarget }) => setIsScrolled(currentTarget.scrollTop > 0)}
          renderItem={(row) => <TimeReportRow row={row} onToggle={toggle} />}
        />
        {isLoading && <Placeholders />}
      </div>
    </div>
  );
}

/** Keeps a card that was just checked in its row, even if a filter hides it now. Leaves out groups without cards. */
function useHeldGroups(groups: readonly CustomViewGroup[]) {
  const findCard = useFindTickedCard();
  // Held per group: the map goes from a group's ID to its cards. It is memoized, as is `find`, so
  // that a plain re-render does not look like new data.
  const { shown, listProps } = useHeldColumns<CustomViewCardEntry, string>(
    useMemo(() => new Map(groups.map(({ id, cards }) => [id, cards])), [groups]),
    {
      find: useCallback(
        (before: CustomViewCardEntry) => {
          const card = findCard(before);
          // Takes the current card but keeps the entry's other fields. If no card is found, that
          // empty result is passed on.
          return card && { ...before, card };
        },
        [findCard],
      ),
    },
  );
  // Held cards replace the group's own before empty groups are dropped. A group whose cards are
  // now [] but which still holds one checked card therefore has length 1 and stays.
  const shownGroups = useMemo(
    () =>
      groups
        .map((group) => ({ ...group, cards: shown.get(group.id) ?? group.cards }))
        .filter(({ cards }) => cards.length > 0),
    [groups, shown],
  );
  // listProps must be spread on the element around the rows, as the table does with its body.
  return { shownGroups, listProps };
}

function Placeholders() {
  return (
    <div className="TimeTrackerReport__placeholders" role="status">
      <span className="u-visually-hidden">
        <FormattedMessage id="_.text.loading" />
      </span>
      {range(8).map((row) => (
        <Skeleton
          key={row}
          height="20px"
          lineClassName={row % 4 ? 'TimeTrackerReport__placeholder' : undefined}
        />
      ))}
    </div>
  );
}
