/*
 * Turns the settings of a view into texts for its fields. Durations and completed-task periods map
 * to message IDs that the caller formats, whereas the time report's period is formatted here,
 * because a custom range needs dates. Absent settings get a "none" text.
 */
import { isSameYear } from 'date-fns';
import type { MessageId } from '../../../../i18n/MessageId';
import type { I18nFormats, MessageValues } from '../../../../i18n/useI18n';
import { CUSTOM_VIEW_MONTH_DURATIONS, CustomViewDuration } from '../../../../model/enums/CustomViewDuration';
import type {
  CompletedTasksPeriod,
  CustomViewMetadata,
  TimeTrackerConfig,
} from '../../../data/customViews/CustomViewMetadata';

const DURATION = 'AppSidebarCreateCustomViewModal.dropDown.duration.option';
const GROUPING = 'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option';

const DURATION_TEXTS: Partial<Record<string, MessageId>> = {
  [CustomViewDuration.DAYS_7]: `${DURATION}.7days`,
  [CustomViewDuration.DAYS_14]: `${DURATION}.14days`,
  [CustomViewDuration.WEEKS_4]: `${DURATION}.4weeks`,
};

export const PERIOD_TEXTS: Readonly<Record<CompletedTasksPeriod, MessageId>> = {
  week: `${GROUPING}.week`,
  fortnight: `${GROUPING}.twoWeeks`,
  month: `${GROUPING}.month`,
  quarter: `${GROUPING}.threeMonths`,
};

export const NO_PERIOD_TEXT: MessageId = `${GROUPING}.none`;

export function getCustomViewDurationIntlKey(duration: CustomViewMetadata['duration']): {
  id: MessageId;
  values?: MessageValues;
} {
  // Month-based durations are looked up first, as they share one message that takes the number as
  // `count`.
  const count = CUSTOM_VIEW_MONTH_DURATIONS[duration ?? ''];
  // The same message serves each month count: a count of 3 fills its placeholder with 3, despite
  // the 12 in the ID.
  if (count !== undefined) return { id: `${DURATION}.12months`, values: { count } };
  // A duration found in neither table ends up with the "none" text.
  return { id: DURATION_TEXTS[duration ?? ''] ?? `${DURATION}.none` };
}

/** Describes the period of a time report. */
export function getCustomViewTimeTrackerIntl(
  timeTracker: TimeTrackerConfig | undefined,
  { formatDateAs, formatMessage }: Pick<I18nFormats, 'formatDateAs' | 'formatMessage'>,
): string {
  const formatDay = (text: string) => {
    const day = new Date(text);
    // Each day is judged on its own, so a range across New Year shows the year just for the day
    // outside the current one.
    return formatDateAs(day, isSameYear(day, new Date()) ? 'MMM D' : 'MMM D, YYYY');
  };
  switch (timeTracker?.period) {
    case 'month-to-date':
      return formatMessage('CustomViewSection.this-month');
    case 'last-month':
      return formatMessage('CustomViewSection.last-month');
    case 'six-months':
      return formatMessage('CustomViewSection.six-months');
    case 'custom': {
      const { after, before } = timeTracker;
      // Both ends are required. With one missing, the text is the same as for no period.
      if (after && before) return `${formatDay(after)} — ${formatDay(before)}`;
      return formatMessage(NO_PERIOD_TEXT);
    }
    default:
      return formatMessage(NO_PERIOD_TEXT);
  }
}
