import { Navigate, useLocation } from 'react-router';
import { useAuthUserSettingsSelector } from '../../auth/useAuthUserSettingsSelector';
import { useIsDeepLink } from '../../navigation/deepLinks/useIsDeepLink';
import { getAllTasksUrl, getTasksNextSevenDaysUrl } from '../../navigation/routes/urls';

const NAMES = ['defaultView', 'defaultViewLastViewed'] as const;

/** Goes to the view that the user wants to start with; all tasks stand in for the views that aren't here. */
export function DefaultRoute() {
  const { search } = useLocation();
  const { defaultView = 'lastviewed', defaultViewLastViewed } = useAuthUserSettingsSelector(NAMES) ?? {};
  // The link leads somewhere itself.
  if (useIsDeepLink()) return null;
  const view = defaultView === 'lastviewed' ? defaultViewLastViewed : defaultView;
  return (
    <Navigate
      replace
      to={view === 'next7days' ? getTasksNextSevenDaysUrl(search, null) : getAllTasksUrl(search)}
    />
  );
}
