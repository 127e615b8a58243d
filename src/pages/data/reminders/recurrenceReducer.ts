/*
 * Holds the state of a recurrence that is being edited and applies changes to it. A state is first
 * created from a stored rule or from defaults; the reducer then returns a new state for each
 * action. Changes that can affect the end of the series go through one function that recalculates
 * it from the other fields. The clock comes in from the caller, so the same input gives the same
 * state.
 */
import { getDate } from 'date-fns';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import type { WeekdayShort } from '../../../model/enums/WeekdayShort';
import { UnreachableCaseError } from '../../../model/errors/UnreachableCaseError';
import {
  type CardRecurrenceFieldsToDuplicate,
  type CardRecurrenceRepeatBy,
  type CardRecurrenceTrigger,
  initialFieldsToDuplicate,
  type NextCardSettings,
  type RecurrenceRule,
} from '../../../model/records/CardRecurrence';
import {
  calculateTerminationDate,
  getDueDate,
  parseServerDate,
  type RecurrenceEnd,
  type RecurrenceType,
  type TerminationType,
} from './cardRecurrence';

/**
 * The state of the recurrence editors of cards and calendar events. It keeps the values of all recurrence types,
 * so that switching the type and back loses nothing.
 */
export interface RecurrenceState extends RecurrenceEnd {
  /**
   * Has a time from the start, because `getDueDate` fills one in where it is missing.
   */
  readonly dueDate: CardDateValue;
  readonly recurrenceType: RecurrenceType;
  readonly repeatInterval: number;
  readonly repeatBy: CardRecurrenceRepeatBy;
  /**
   * May be empty while another type is selected, but a weekly rule needs at least one day before
   * it is saved.
   */
  readonly daysOfWeek: readonly WeekdayShort[];
  readonly trigger: CardRecurrenceTrigger;
  readonly fieldsToDuplicate: CardRecurrenceFieldsToDuplicate;
  readonly createInSectionId: string;
}

/**
 * Fields that are left out keep their current values, except that without a `date` the end is
 * recalculated.
 */
export interface TerminationChange {
  readonly terminationType?: TerminationType;
  readonly date?: number;
  readonly occurrences?: number;
}

/**
 * Actions that can move the end carry the clock, which is needed to count from the next occurrence
 * if the due date has passed. The others leave the end alone.
 */
export type RecurrenceAction =
  | { readonly type: 'SET_DUE_DATE'; readonly dueDate: CardDateValue; readonly now: number }
  | { readonly type: 'SET_RECURRENCE_TYPE'; readonly recurrenceType: RecurrenceType; readonly now: number }
  | { readonly type: 'SET_REPEAT_INTERVAL'; readonly interval: number; readonly now: number }
  | { readonly type: 'SET_REPEAT_BY'; readonly repeatBy: CardRecurrenceRepeatBy; readonly now: number }
  | ({ readonly type: 'SET_TERMINATION'; readonly now: number } & TerminationChange)
  | { readonly type: 'SET_DAYS_OF_WEEK'; readonly daysOfWeek: readonly WeekdayShort[]; readonly now: number }
  | { readonly type: 'SET_TRIGGER'; readonly trigger: CardRecurrenceTrigger }
  | {
      readonly type: 'SET_FIELDS_TO_DUPLICATE';
      readonly fieldsToDuplicate: Partial<CardRecurrenceFieldsToDuplicate>;
    }
  | { readonly type: 'SET_CREATE_IN_SECTION'; readonly sectionId: string };

export interface RecurrenceSource {
  /** Only cards have a section. */
  readonly defaultSectionId?: string;
  /** The due date of a card, or the start of an event. */
  readonly initialDueDate: CardDateValue | null;
  /**
   * The settings for the next card may be missing, in which case defaults are used.
   */
  readonly initialRecurrence: (RecurrenceRule & Partial<NextCardSettings>) | null;
}

export function createRecurrenceState(
  { defaultSectionId = '', initialDueDate, initialRecurrence: stored }: RecurrenceSource,
  now: number,
): RecurrenceState {
  // Must come first, because the default day of the month is taken from it. Without a due date, at
  // 23:30 on January 31, the series starts on February 1 and the day is 1, not 31.
  const dueDate = getDueDate(initialDueDate, now);
  const storedEnd = stored?.terminationType === 'date' ? stored.terminationDate : undefined;
  // A stored rule fills only the fields of its own type, and the rest get defaults. A missing or
  // zero occurrence count becomes 1.
  const state: RecurrenceState = {
    dueDate,
    recurrenceType: stored?.type ?? 'daily',
    repeatInterval: stored?.repeatEvery ?? 1,
    repeatBy:
      stored?.type === 'monthly'
        ? stored.repeatBy
        : { type: 'dayOfMonth', dayOfMonth: getDate(dueDate.date) },
    daysOfWeek: stored?.type === 'weekly' ? stored.daysOfWeek : [],
    terminationType: stored?.terminationType ?? null,
    terminationDate: storedEnd ? parseServerDate(storedEnd) : null,
    occurrences: (stored?.terminationType === 'occurrences' && stored.terminationOccurrences) || 1,
    trigger: stored?.trigger ?? { type: 'card_due' },
    // Keep unknown fields, which other clients may have written.
    fieldsToDuplicate: { ...initialFieldsToDuplicate, ...stored?.fieldsToDuplicate },
    createInSectionId: stored?.createInSection ?? defaultSectionId,
  };
  // A rule that is limited by count is stored without an end date, so its end is calculated here.
  return withEnd(state, now);
}

export function recurrenceReducer(state: RecurrenceState, action: RecurrenceAction): RecurrenceState {
  switch (action.type) {
    case 'SET_DUE_DATE':
      // An explicit end before the new due day is replaced. If a daily series ends on June 5 and
      // its start moves ahead to June 10 at 10:00, the end becomes June 11 at 10:00.
      return withEnd({ ...state, dueDate: action.dueDate }, action.now);
    case 'SET_RECURRENCE_TYPE':
      return withEnd({ ...state, recurrenceType: action.recurrenceType }, action.now);
    case 'SET_REPEAT_INTERVAL':
      return withEnd({ ...state, repeatInterval: action.interval }, action.now);
    case 'SET_REPEAT_BY':
      return withEnd({ ...state, repeatBy: action.repeatBy }, action.now);
    case 'SET_TERMINATION': {
      // The defaults replace only undefined. A `terminationType` of null is kept and means that
      // the series never ends.
      const { terminationType = state.terminationType, occurrences = state.occurrences, date, now } = action;
      const changed = { ...state, terminationType, occurrences };
      // This also proposes a date when the user switches to an end date and none is known yet.
      if (date === undefined) return withEnd(changed, now);
      // Calendar services refuse a series that ends before it starts.
      return { ...changed, terminationDate: Math.max(date, state.dueDate.date) };
    }
    case 'SET_DAYS_OF_WEEK':
      return withEnd({ ...state, daysOfWeek: action.daysOfWeek }, action.now);
    case 'SET_TRIGGER': {
      const { trigger } = action;
      // If tags were copied, each new card would get the trigger tag and immediately create another card.
      const isTag = trigger.type === 'card_tag_added';
      // Choosing another trigger later doesn't restore the tags; that takes
      // `SET_FIELDS_TO_DUPLICATE`.
      const fieldsToDuplicate = isTag ? { ...state.fieldsToDuplicate, tags: false } : state.fieldsToDuplicate;
      return { ...state, trigger, fieldsToDuplicate };
    }
    case 'SET_FIELDS_TO_DUPLICATE':
      // Merging keeps the fields that the action doesn't name, including unknown ones from a
      // stored rule.
      return { ...state, fieldsToDuplicate: { ...state.fieldsToDuplicate, ...action.fieldsToDuplicate } };
    case 'SET_CREATE_IN_SECTION':
      return { ...state, createInSectionId: action.sectionId };
    default:
      throw new UnreachableCaseError(action);
  }
}

/** Recomputes an end date that is derived from the occurrence count. An explicitly chosen date is kept. */
function withEnd(state: RecurrenceState, now: number): RecurrenceState {
  // The previous `terminationDate` is an input too. After a switch from a count to a date, the
  // calculated end therefore stays as the chosen date, while a switch to no end clears it.
  return { ...state, terminationDate: calculateTerminationDate({ ...state, now }) };
}
