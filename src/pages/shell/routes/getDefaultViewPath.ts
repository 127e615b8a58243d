import type { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { ROUTES_PATHS, type RoutePath } from '../../navigation/routes/ROUTES_PATHS';

type Settings = Partial<Pick<UserSettingsRecord, 'defaultView' | 'defaultViewLastViewed'>>;

const VIEW_PATHS: Partial<Record<UserSettingsRecord['defaultViewLastViewed'], RoutePath>> = {
  myday: ROUTES_PATHS.myday,
  next7days: ROUTES_PATHS.nextSevenDays,
  allmytasks: ROUTES_PATHS.allTasks,
  mycalendar: ROUTES_PATHS.myCalendar,
};

/** Returns the path that the window opens on. A view that has no screen here falls back to My Day. */
export function getDefaultViewPath(settings: Settings | null | undefined): RoutePath {
  const { defaultView = 'lastviewed', defaultViewLastViewed } = settings ?? {};
  const view = defaultView === 'lastviewed' ? defaultViewLastViewed : defaultView;
  return (view && VIEW_PATHS[view]) ?? ROUTES_PATHS.myday;
}
