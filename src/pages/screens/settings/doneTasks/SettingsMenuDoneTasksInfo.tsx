import { startOfDay, startOfWeek } from 'date-fns';
import { useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { countTasksFrom } from '../../../data/doneTasks/doneTaskGroups';
import { Skeleton } from '../../../kit/placeholders/Skeleton';
import './SettingsMenuDoneTasksInfo.css';

interface SettingsMenuDoneTasksInfoProps {
  /** Undefined until the first of them have been loaded. */
  doneTasks: readonly TaskRecord[] | undefined;
}

/** How many tasks the user has completed in all, this week and today. */
export function SettingsMenuDoneTasksInfo({ doneTasks }: SettingsMenuDoneTasksInfoProps) {
  const { formatMessage, formatNumber } = useI18n();
  const completed = useAuthUserDetailsSelector(['completedCounter'])?.completedCounter ?? undefined;
  // The service's counter leaves out tasks that were archived with their list. The total must not be less than today's.
  const total = completed === undefined ? undefined : Math.max(completed, doneTasks?.length ?? 0);
  const [now] = useState(() => Date.now());
  const weekStartsOn = (useUserSettingsIsoWeekStartDay() % 7) as 0 | 1 | 2 | 3 | 4 | 5 | 6;
  const countFrom = (date: Date) => doneTasks && countTasksFrom(doneTasks, date.getTime());
  const counts = [
    ['SettingsMenuDoneTasks.info.all-time', total],
    ['SettingsMenuDoneTasks.info.this-week', countFrom(startOfWeek(now, { weekStartsOn }))],
    ['SettingsMenuDoneTasks.info.today', countFrom(startOfDay(now))],
  ] as const;
  return (
    <dl className="SettingsMenuDoneTasksInfo">
      {counts.map(([label, count]) => (
        <div key={label}>
          <dt>{formatMessage(label)}</dt>
          <dd>
            {count === undefined ? (
              <Skeleton height="1lh" className="SettingsMenuDoneTasksInfo__placeholder" />
            ) : (
              formatNumber(count)
            )}
          </dd>
        </div>
      ))}
    </dl>
  );
}
