import { type ReactNode, Suspense, useContext, useLayoutEffect } from 'react';
import { useMatch } from 'react-router';
import { useOnboardingVisibility } from '../../data/account/useOnboardingVisibility';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { useResumedUploads } from '../../data/uploads/useResumedUploads';
import { CURRENT_ROW, findNearestRow, findRowInView } from '../../kit/focus/currentRow';
import { isTabStop } from '../../kit/focus/tabStops';
import { type FocusPlace, useFocusFallback } from '../../kit/focus/useFocusFallback';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { useNotificationBarVisibility } from '../../kit/toasts/NotificationBarContext';
import { usePopoverPreload } from '../../kit/tooltips/usePopoverPreload';
import { classNames } from '../../kit/utils/classNames';
import { AppDeepLinks } from '../../navigation/deepLinks/AppDeepLinks';
import { DeepLinkerContext } from '../../navigation/deepLinks/DeepLinkerContext';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { ScreensContext } from '../../navigation/ScreensContext';
import { AppKeyboardShortcuts } from '../../navigation/shortcuts/AppKeyboardShortcuts';
import { IntegrationsProvider } from '../../widgets/integrations/IntegrationsProvider';
import { OnboardingTour } from '../../widgets/onboardingTour/OnboardingTour';
import { AppHeader } from '../header/AppHeader';
import { AppAuthUpdateUserDetailsNotifications } from '../prompts/AppAuthUpdateUserDetailsNotifications';
import { AppHeaderProductUpdateBanner } from '../prompts/AppHeaderProductUpdateBanner';
import { AppSupportChat } from '../prompts/AppSupportChat';
import { AppZoomConnection } from '../prompts/AppZoomConnection';
import { RateUseController } from '../prompts/RateUseController';
import { AppRoutes } from '../routes/AppRoutes';
import { AppSidebar } from '../sidebar/AppSidebar';
import type { StartObjects } from '../start/createInitialPropsPromiseForRenderer';
import { AppTimeTracker } from '../timeTracker/AppTimeTracker';
import { AppVoiceMode } from '../voiceMode/AppVoiceMode';
import { AppBackground } from './AppBackground';
import { AppCalendars } from './AppCalendars';
import { AppCardDialogs } from './AppCardDialogs';
import { AppOnboarding } from './AppOnboarding';
import { AppSearchProvider } from './AppSearchProvider';
import { SCREENS } from './SCREENS';
import './AppUserLoggedIn.css';

// Re-exported so that the start-up code can preload a route after importing this module dynamically.
export { preloadRoute } from '../routes/AppRoutes';

/**
 * In order of preference: an open menu, which would close without the focus, the control of the view or the button
 * from which the user opened what has disappeared, the nearest control in the same pane, the open task's row, the
 * row next to the one that has disappeared, the current row of the list that the user was in or of any other, and the
 * quick-add bar.
 */
function findFocusFallback({ element: place, neighbours, nearestInPane }: FocusPlace): HTMLElement | null {
  const find = (selector: string) => document.querySelector<HTMLElement>(selector);
  // A link of the sidebar has led to the view, where the user goes on.
  const isOpener =
    place instanceof HTMLElement &&
    isTabStop(place) &&
    (place.closest('main') || place.matches('button, [role="button"]'));
  return (
    find('[role="dialog"][data-focus-fallback]:not([inert] *)') ??
    (isOpener ? place : nearestInPane) ??
    find('main [data-row-focus][aria-current]') ??
    neighbours.map((element) => element.querySelector<HTMLElement>(CURRENT_ROW)).find(Boolean) ??
    findNearestRow(place) ??
    findRowInView() ??
    find(`main ${CURRENT_ROW}`) ??
    find('main [data-focus-fallback]:enabled')
  );
}

/** The application of a signed-in user. */
export function AppUserLoggedIn({ storage }: Pick<StartObjects, 'storage'>) {
  return (
    <PageStateSyncBoundary>
      <ScreensContext value={SCREENS}>
        <UnlessInSidePanel>
          <AppCalendars>
            <AppSearchProvider storage={storage}>
              <IntegrationsProvider>
                <AppFrame storage={storage} />
              </IntegrationsProvider>
            </AppSearchProvider>
          </AppCalendars>
        </UnlessInSidePanel>
      </ScreensContext>
    </PageStateSyncBoundary>
  );
}

/** The side panel of a call has no room for the frame. */
function UnlessInSidePanel({ children }: { children: ReactNode }) {
  return useMatch(ROUTES_PATHS.integrationGoogleMeetSide) ? <AppRoutes /> : children;
}

/** The frame around every screen. A new user first sees only its background, behind the first steps. */
function AppFrame({ storage }: Pick<StartObjects, 'storage'>) {
  const hasNotificationBar = useNotificationBarVisibility();
  const { isOnboardingVisible } = useOnboardingVisibility();
  // A link would open something behind the first steps, which lead elsewhere at their end.
  const deepLinker = useContext(DeepLinkerContext);
  useLayoutEffect(
    () => (isOnboardingVisible ? deepLinker?.hold() : undefined),
    [isOnboardingVisible, deepLinker],
  );
  const giveUpFocus = useFocusFallback(findFocusFallback);
  usePopoverPreload();
  useResumedUploads();
  return (
    <>
      <div
        className={classNames('AppUserLoggedIn', isOnboardingVisible && 'AppUserLoggedIn--disabled')}
        inert={isOnboardingVisible}
        data-has-notification-bar={hasNotificationBar || undefined}
      >
        <OnboardingTour>
          <AppSidebar onListCreated={giveUpFocus} onViewEntered={giveUpFocus} />
          <main className="AppUserLoggedIn__body">
            <Suspense fallback={<AppLoader />}>
              <AppRoutes />
            </Suspense>
            <AppHeader />
          </main>
        </OnboardingTour>
        <AppBackground />
        <AppDeepLinks />
        {!isOnboardingVisible && <AppKeyboardShortcuts onViewOpened={giveUpFocus} />}
        <AppTimeTracker />
        <AppAuthUpdateUserDetailsNotifications />
        <RateUseController />
        {!isOnboardingVisible && <AppVoiceMode />}
        <AppSupportChat />
        <AppZoomConnection />
        {!isOnboardingVisible && <AppHeaderProductUpdateBanner storage={storage} />}
        <AppCardDialogs />
        <ModalRoot />
      </div>
      <AppOnboarding isOnboardingVisible={isOnboardingVisible} />
    </>
  );
}
