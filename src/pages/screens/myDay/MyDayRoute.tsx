/*
 * Draws the plan for today and reports the visit to analytics. The synced entries come in once at
 * the top and go down as props: their number to the title, the entries themselves to the
 * drag-and-drop wrapper and the list. The same entries are summed up for the analytics event.
 */
import { useEffect } from 'react';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getObjectTypeName } from '../../data/myDay/useMyDayEntryActions';
import { useSyncMyDayEntries } from '../../data/myDay/useSyncMyDayEntries';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { EducationalVideo } from '../../widgets/educationalVideo/EducationalVideo';
import { useLastViewed } from '../../widgets/viewLayout/useLastViewed';
import { MyDayAddTask } from './addTask/MyDayAddTask';
import { MyDayCalendar } from './calendar/MyDayCalendar';
import { MyDayDroppableContent } from './drag/MyDayDroppableContent';
import { MyDayRouteDnd } from './drag/MyDayRouteDnd';
import { MyDayEntries } from './entries/MyDayEntries';
import { MyDayRouteTitle } from './MyDayRouteTitle';
import { MyDaySideBar } from './suggestions/MyDaySideBar';
import './MyDayRoute.css';

/** The user's plan for today, with suggestions beside it. */
export function MyDayRoute() {
  const { myDayEntries: entries } = useSyncMyDayEntries();
  useLastViewed('myday');
  useTrackEntering(entries);
  return (
    <div className="MyDayRoute">
      <MyDayRouteDnd entries={entries}>
        <div className="MyDayRoute__content">
          <MyDayRouteTitle hasEntries={entries.length > 0} />
          <MyDayDroppableContent>
            <MyDayCalendar />
            <MyDayEntries entries={entries} />
          </MyDayDroppableContent>
          <MyDayAddTask />
        </div>
        <MyDaySideBar />
      </MyDayRouteDnd>
      <EducationalVideo configKey="isStickyMyDayVideoDismissed" />
    </div>
  );
}

/**
 * Needs the entries that the route has already read, so that the event describes the same list as
 * the screen.
 */
function useTrackEntering(entries: readonly MyDayEntryRecord[]): void {
  const analytics = useAnalytics();
  const track = useStableCallback(() => {
    const types = { velmo_card: 0, velmo_task: 0, external_card: 0 };
    // The name has to be one of the three keys above. Names velmo_task, velmo_task and velmo_card
    // give 1 card, 2 tasks and 0 external cards.
    for (const entry of entries) types[getObjectTypeName(entry.referencedObjectType)]++;
    // Without an analytics object nothing is counted or sent here. The numbers can overlap: active
    // is the whole length, so a checked entry that is also pinned counts in all three.
    analytics?.track('entered_my_day', {
      extra_str2: JSON.stringify(types),
      extra_str3: JSON.stringify({
        active: entries.length,
        checked: entries.filter(({ status }) => status === MyDayEntryStatus.CHECKED).length,
        pinned: entries.filter((entry) => entry.visibilityStatus === MyDayEntryVisibilityStatus.PINNED)
          .length,
      }),
    });
  });
  // The entries are left out of the dependencies, because this records an entrance and not a
  // change of the list.
  useEffect(() => track(), [track]);
}
