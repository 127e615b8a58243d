/*
 * Reads the first day of the week from the context; without a provider it is unset, so the default
 * day is returned.
 */
import { useContext } from 'react';
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import { resolveFormatSettings } from './resolveFormatSettings';
import { UserFormatSettingsContext } from './UserFormatSettingsContext';

export function useUserSettingsIsoWeekStartDay(): IsoWeekday {
  const { firstDayOfWeek } = useContext(UserFormatSettingsContext);
  return resolveFormatSettings({ weekStartDay: firstDayOfWeek }).weekStartDay;
}
