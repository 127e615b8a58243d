import type {
  CustomViewDuration,
  CustomViewDurationDeprecated,
} from '../../../model/enums/CustomViewDuration';
import type { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import type { CardFilters } from '../filters/FilterState';

export const COMPLETED_TASKS_PERIODS = ['week', 'fortnight', 'month', 'quarter'] as const;
export const TIME_TRACKER_PERIODS = ['month-to-date', 'last-month', 'six-months'] as const;

export type CompletedTasksPeriod = (typeof COMPLETED_TASKS_PERIODS)[number];

export interface TaskGrouping {
  readonly period?: CompletedTasksPeriod | undefined;
  readonly predicate?: 'time' | 'person' | undefined;
}

export interface TimeTrackerPeriod {
  readonly period: (typeof TIME_TRACKER_PERIODS)[number] | 'custom';
  /** The chosen days of a custom period, as ISO date-times. */
  readonly after?: string | undefined;
  readonly before?: string | undefined;
}

export interface TimeTrackerConfig extends TimeTrackerPeriod {
  readonly predicate?: 'PEOPLE' | 'CARD' | undefined;
}

/** The definition of a custom view. Only the fields of the view's own type are set. */
export interface CustomViewMetadata {
  readonly type?: CustomViewType | undefined;
  readonly boardsIds?: readonly string[] | undefined;
  /**
   * The chosen sections of a view by sections, in display order. For the other types, the IDs of the columns in
   * the order into which the user dragged them.
   */
  readonly sectionsIds?: readonly string[] | undefined;
  readonly duration?: CustomViewDuration | CustomViewDurationDeprecated | undefined;
  readonly taskGrouping?: TaskGrouping | undefined;
  readonly timeTracker?: TimeTrackerConfig | undefined;
  readonly filterPayload?: CardFilters | undefined;
}

/** The record carries the definition as an opaque value. */
export function getCustomViewMetadata(view: CustomViewRecord | null | undefined): CustomViewMetadata | null {
  return view?.metadata ?? null;
}
