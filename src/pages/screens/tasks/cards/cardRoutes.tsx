/*
 * Supplies MyCardsView with the cards and columns of its two pages. Both pages start from
 * useMyCardsQuery, which combines the settings for overdue and checked cards with the current day.
 * The same `now` selects the cards and builds the columns, so the two agree on which day is today.
 */
import { CalendarDays, ListChecks } from 'lucide-react';
import { useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncCardAssignedToMe, useSyncCardsInNextSevenDays } from '../../../data/cards/useSyncMyCards';
import {
  useShowMulticolumnChecked,
  useShowMulticolumnOverdue,
} from '../../../data/settings/userSettingsKeys';
import { getMidnight } from '../../../data/tasks/localDates';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { createDayColumns, createDueDateColumns } from '../columns/timeColumns';
import type { EntityRouteProps } from '../entityType/EntityTypeRoute';
import { MyCardsView } from './MyCardsView';

/** Shows the user's cards in the columns Today, Tomorrow, Upcoming and Someday. */
export function AllMyTasksRouteCard({ entityTypeSwitch }: EntityRouteProps) {
  const { formatMessage } = useI18n();
  const query = useMyCardsQuery();
  return (
    <MyCardsView
      cards={useSyncCardAssignedToMe(query)}
      columns={useMemo(() => createDueDateColumns(query.now, formatMessage), [query.now, formatMessage])}
      analyticsSource="all_my_tasks"
      icon={<ListChecks aria-hidden />}
      titleKey="amt"
      title={formatMessage('_.tasks.allMyTasks')}
      entityTypeSwitch={entityTypeSwitch}
    />
  );
}

/** Shows the user's cards in one column for each of the next seven days. */
export function NextSevenDaysRouteCard({ entityTypeSwitch }: EntityRouteProps) {
  const { formatMessage } = useI18n();
  const query = useMyCardsQuery();
  return (
    <MyCardsView
      cards={useSyncCardsInNextSevenDays(query)}
      columns={useMemo(() => createDayColumns(query.now, formatMessage), [query.now, formatMessage])}
      analyticsSource="next_7_days"
      icon={<CalendarDays aria-hidden />}
      titleKey="n7d"
      title={formatMessage('_.tasks.page-title.next-seven-days')}
      entityTypeSwitch={entityTypeSwitch}
    />
  );
}

/**
 * The object is new on each render, so the column memos depend on query.now, a number, and not on
 * the query.
 */
function useMyCardsQuery() {
  const [showOverdue] = useShowMulticolumnOverdue();
  const [showChecked] = useShowMulticolumnChecked();
  // Cutting the time to midnight keeps `now` equal for the whole day. Without it, the columns
  // would be rebuilt whenever the clock value changes.
  return { showOverdue, showChecked, now: getMidnight(useNow2(), 0) };
}
