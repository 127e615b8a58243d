/*
 * Greets the user according to the part of the day and puts a subtitle below. The current time
 * picks both the message and the data-part-of-day attribute for the styles. The subtitle is a
 * fixed one until the user has an entry or has ever added one, and then one of ten.
 */
import { sample } from 'es-toolkit';
import { memo, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { getGreetingName } from '../../data/account/getGreetingName';
import { useAddedFirstMyDayEntry } from '../../data/settings/userSettingsKeys';
import { useNow2 } from '../../kit/hooks/useNow2';
import { getPartOfDay } from './greeting';
import './MyDayRouteTitle.css';

/**
 * Each number ends a message id: 3 gives MyDayRouteTitle.rotatingSubtitle.3. A new number here
 * needs a message of its own.
 */
const ROTATING_SUBTITLES = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9] as const;
const USER_FIELDS = ['name', 'email'] as const;

/** The greeting, beside a sun whose height shows the time of day. */
export const MyDayRouteTitle = memo(function MyDayRouteTitle({ hasEntries }: { hasEntries: boolean }) {
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(USER_FIELDS);
  const [hasAddedEntry] = useAddedFirstMyDayEntry();
  // Picked in the state initializer, so the subtitle stays the same while the title is mounted,
  // however often the clock renders it again.
  const [subtitle] = useState(() => sample(ROTATING_SUBTITLES));
  const partOfDay = getPartOfDay(useNow2());
  // An empty result selects the message without a name.
  const userName = getGreetingName(user?.name, user?.email);
  return (
    <div className="MyDayRouteTitle" data-part-of-day={partOfDay}>
      <h1 className="MyDayRouteTitle__greeting" data-private="lipsum">
        {userName
          ? formatMessage(`MyDayRouteTitle.${partOfDay}.userName`, { userName })
          : formatMessage(`MyDayRouteTitle.${partOfDay}`)}
        <span className="MyDayRouteTitle__dot" aria-hidden>
          .
        </span>
      </h1>
      <p className="MyDayRouteTitle__subtitle">
        {formatMessage(
          hasAddedEntry || hasEntries
            ? `MyDayRouteTitle.rotatingSubtitle.${subtitle}`
            : 'MyDayRouteTitle.subTitle',
        )}
      </p>
    </div>
  );
});
