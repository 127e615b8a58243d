import { getISODay } from 'date-fns';
import { useMemo } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getMidnight } from '../../data/tasks/localDates';

/** Where these languages are spoken, a week that doesn't begin on Monday usually ends with Friday and Saturday. */
const FRIDAY_LANGUAGES = new Set(['ar', 'he']);

export type IsWeekend = (day: Date | number) => boolean;

export function createIsWeekend(locale: string, isoWeekStartDay: IsoWeekday): IsWeekend {
  const isFridayFree = FRIDAY_LANGUAGES.has(locale) && isoWeekStartDay !== IsoWeekday.MONDAY;
  const first = isFridayFree ? IsoWeekday.FRIDAY : IsoWeekday.SATURDAY;
  return (day) => [first, first + 1].includes(getISODay(day));
}

/** Returns the midnights of the days that are shown of a week. */
export function listShownDays(firstDay: number, showWeekend: boolean, isWeekend: IsWeekend): number[] {
  const days = Array.from({ length: 7 }, (_, index) => getMidnight(firstDay, index));
  return showWeekend ? days : days.filter((day) => !isWeekend(day));
}

/** Returns whether a day is at the weekend. The other days of a week always follow one another. */
export function useIsWeekend(): IsWeekend {
  const { locale } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  return useMemo(() => createIsWeekend(locale, isoWeekStartDay), [locale, isoWeekStartDay]);
}
