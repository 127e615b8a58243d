import { startOfDay, startOfWeek } from 'date-fns';
import { useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { countTasksFrom } from '../../../data/doneTasks/doneTaskGroups';
import './SettingsMenuDoneTasksInfo.css';

/** How many tasks the user has completed in all, this week and today. */
export function SettingsMenuDoneTasksInfo({ doneTasks }: { doneTasks: readonly TaskRecord[] }) {
  const { formatMessage, formatNumber } = useI18n();
  const total = useAuthUserDetailsSelector(['completedCounter'])?.completedCounter ?? 0;
  const [now] = useState(() => Date.now());
  const weekStartsOn = (useUserSettingsIsoWeekStartDay() % 7) as 0 | 1 | 2 | 3 | 4 | 5 | 6;
  const counts = [
    ['SettingsMenuDoneTasks.info.all-time', total],
    [
      'SettingsMenuDoneTasks.info.this-week',
      countTasksFrom(doneTasks, startOfWeek(now, { weekStartsOn }).getTime()),
    ],
    ['SettingsMenuDoneTasks.info.today', countTasksFrom(doneTasks, startOfDay(now).getTime())],
  ] as const;
  return (
    <dl className="SettingsMenuDoneTasksInfo">
      {counts.map(([label, count]) => (
        <div key={label}>
          <dt>{formatMessage(label)}</dt>
          <dd>{formatNumber(count)}</dd>
        </div>
      ))}
    </dl>
  );
}
