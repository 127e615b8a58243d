/*
 * Sends the index route on to the view chosen in the user's settings, and keeps the query string
 * on the way. Replacing the history entry keeps Back from landing here and redirecting again.
 */
import { Navigate, useLocation } from 'react-router';
import { useAuthUserSettingsSelector } from '../../auth/useAuthUserSettingsSelector';
import { useIsDeepLink } from '../../navigation/deepLinks/useIsDeepLink';
import { appendSearchToUrl } from '../../navigation/routes/urls';
import { getDefaultViewPath } from './getDefaultViewPath';

/**
 * Defined once, so the selector gets the same array on each render.
 */
const SETTING_NAMES = ['defaultView', 'defaultViewLastViewed'] as const;

/** Redirects to the user's default view. */
export function DefaultRoute() {
  const { search } = useLocation();
  const settings = useAuthUserSettingsSelector(SETTING_NAMES);
  // The deep link's handler navigates instead.
  if (useIsDeepLink()) return null;
  return <Navigate replace to={appendSearchToUrl(search, getDefaultViewPath(settings))} />;
}
