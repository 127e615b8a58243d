/*
 * Connects a recurrence editor to `recurrenceReducer`: setters turn edits into actions, the
 * reducer computes the next state, and the hook returns it with flags that tell whether it differs
 * from the first one. The clock is read here when an action is created and passed along as `now`.
 */
import { getISODay } from 'date-fns';
import { useMemo, useReducer, useState } from 'react';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { WeekdayShort } from '../../../model/enums/WeekdayShort';
import type {
  CardRecurrenceFieldsToDuplicate,
  CardRecurrenceRepeatBy,
  CardRecurrenceTrigger,
} from '../../../model/records/CardRecurrence';
import { type RecurrenceType, toWeekdayShort } from './cardRecurrence';
import {
  createRecurrenceState,
  type RecurrenceSource,
  recurrenceReducer,
  type TerminationChange,
} from './recurrenceReducer';

/**
 * Holds the state of a recurrence editor. `source` is only read on mount, so later changes to the card or event
 * are ignored.
 */
export function useRecurrenceState(source: RecurrenceSource) {
  const [state, dispatch] = useReducer(recurrenceReducer, source, () =>
    createRecurrenceState(source, Date.now()),
  );
  // `useState` keeps its first value, so this remains the state of the first render.
  const [initialState] = useState(state);
  // `dispatch` never changes, so the setters can be created once and keep their identity across
  // renders.
  const setters = useMemo(
    () => ({
      setDueDate: (dueDate: CardDateValue) => dispatch({ type: 'SET_DUE_DATE', dueDate, now: Date.now() }),
      setRecurrenceType: (recurrenceType: RecurrenceType) =>
        dispatch({ type: 'SET_RECURRENCE_TYPE', recurrenceType, now: Date.now() }),
      setRepeatInterval: (interval: number) =>
        dispatch({ type: 'SET_REPEAT_INTERVAL', interval, now: Date.now() }),
      setRepeatBy: (repeatBy: CardRecurrenceRepeatBy) =>
        dispatch({ type: 'SET_REPEAT_BY', repeatBy, now: Date.now() }),
      // The spread comes first so that the change can't override `type` or `now`.
      setTermination: (change: TerminationChange) =>
        dispatch({ ...change, type: 'SET_TERMINATION', now: Date.now() }),
      setDaysOfWeek: (daysOfWeek: readonly WeekdayShort[]) =>
        dispatch({ type: 'SET_DAYS_OF_WEEK', daysOfWeek, now: Date.now() }),
      setTrigger: (trigger: CardRecurrenceTrigger) => dispatch({ type: 'SET_TRIGGER', trigger }),
      setFieldsToDuplicate: (fieldsToDuplicate: Partial<CardRecurrenceFieldsToDuplicate>) =>
        dispatch({ type: 'SET_FIELDS_TO_DUPLICATE', fieldsToDuplicate }),
      setCreateInSectionId: (sectionId: string) => dispatch({ type: 'SET_CREATE_IN_SECTION', sectionId }),
    }),
    [],
  );
  // A weekly rule needs a day, which by default is that of the first occurrence.
  const firstDay = toWeekdayShort(getISODay(state.dueDate.date) as IsoWeekday);
  // The default is derived and not stored, so it follows the due date: moving that from a Monday
  // to a Wednesday moves the day too. It doesn't count as an edit either, because `isEdited`
  // compares state objects by identity.
  const daysOfWeek = state.daysOfWeek.length > 0 ? state.daysOfWeek : [firstDay];
  return {
    ...state,
    daysOfWeek,
    isEdited: state !== initialState,
    isDueDateEdited: state.dueDate !== initialState.dueDate,
    ...setters,
  };
}
