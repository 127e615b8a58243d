import { useStore } from 'jotai';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { logErrorBound } from '../../../../base/logError';
import type { VelmoDesktopBridge } from '../../../../bridge/createVelmoDesktopBridge';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { VelmoI18n } from '../../../../i18n/VelmoI18n';
import { useAuthService } from '../../../auth/useAuthService';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { useUserSessionStorage } from '../../settings/useUserSessionStorageValue';
import { useSyncConnectivity } from '../../store/useSyncConnectivity';
import { PendingEventWrites } from '../events/PendingEventWrites';
import { isScopeInsufficient } from '../google/CalendarGoogleRestAdapterError';
import type { CalendarEventNotificationMeta } from './CalendarEventNotificationManager';
import { getStatusCode, isUnreachable } from './CalendarRequestError';
import type { CalendarsMachine } from './CalendarsMachine';
import { CalendarsMachineContext } from './CalendarsMachineContext';
import { fetchSyncHttpCalendarProviders } from './calendarProviderRequests';
import type { CalendarsMachineState } from './calendarsMachineState';

const MINUTE = 60_000;
/** Must be shorter than the time between a notification and its event. */
const REFETCH_INTERVAL = 5 * MINUTE;

/**
 * How long after the start the accounts are looked up, unless a component needs them earlier, in milliseconds.
 * The notifications can wait until the first screen has loaded.
 */
const FIRST_CHECK_DELAY = 10_000;

const machineModule = new LazyModule(() => import('./startCalendarsMachine'), { isOnFirstScreen: true });
const resumeModule = new LazyModule(() => import('../events/ResumedEventWrites'));
const forgetModule = new LazyModule(() => import('../cache/forgetCalendars'));

interface CalendarsMachineManagerProps {
  i18n: VelmoI18n;
  notificationManager: VelmoDesktopBridge['notificationManager'];
  onNotificationClick: (meta: CalendarEventNotificationMeta) => void;
  /** Called if the user has signed in to Google, but has denied the access to the calendars. */
  onAccessDenied: () => void;
  children?: ReactNode;
}

/**
 * Runs the machine of the user's calendar accounts and shows its errors. The machine is loaded once the user
 * has an account, or a component uses `thirdPartyCalendarsApi`.
 */
export function CalendarsMachineManager({
  i18n,
  notificationManager,
  onNotificationClick,
  onAccessDenied,
  children,
}: CalendarsMachineManagerProps) {
  const getAuthToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const [isNeeded, setIsNeeded] = useState(false);
  const [machine, setMachine] = useState<CalendarsMachine | null>(null);
  const module = useLazyModule(machineModule, isNeeded);
  const handleNotificationClick = useStableCallback(onNotificationClick);

  useEffect(() => {
    if (!module) return;
    const notifications = module.CalendarEventNotificationManager.create({
      i18n,
      manager: notificationManager,
      onNotificationClick: handleNotificationClick,
    });
    const started = module.startCalendarsMachine(notifications);
    setMachine(started);
    return () => {
      started.destroy();
      notifications.destroy();
    };
  }, [module, i18n, notificationManager, handleNotificationClick]);

  useEffect(() => machine?.send({ type: 'SET_AUTH_TOKEN', value: getAuthToken() }), [machine, getAuthToken]);
  useErrorToasts(machine, onAccessDenied);
  useForgetOnSignOut();

  const load = useCallback(() => setIsNeeded(true), []);
  const hasAccounts = useAccountCheck(getAuthToken, load);
  useReturnOrNewDay(() => {
    if (machine) machine.send({ type: 'REFETCH_EVENTS_MAYBE', date: new Date().getDate() });
    else hasAccounts();
  });

  useRefetchTimer(machine);

  const host = useMemo(() => ({ machine, load }), [machine, load]);
  return (
    <CalendarsMachineContext value={host}>
      <LeftEventWrites />
      {children}
    </CalendarsMachineContext>
  );
}

/** Resumes the changes of events that were not yet written when the page was last closed or reloaded. */
function LeftEventWrites() {
  const { userSessionStorage } = useUserSessionStorage();
  const [writes] = useState(() => new PendingEventWrites(userSessionStorage).list());
  const module = useLazyModule(resumeModule, writes.length > 0);
  return module && writes.length > 0 && <module.ResumedEventWrites writes={writes} />;
}

/** Asks the service once a day whether the user has accounts, and again after a failure. */
function useAccountCheck(getAuthToken: () => string | null, onFound: () => void): () => void {
  const [checks] = useState(() => ({ lastDay: null as string | null }));
  const check = useStableCallback(async () => {
    const today = new Date().toDateString();
    const authToken = getAuthToken();
    if (checks.lastDay === today || authToken === null) return;
    checks.lastDay = today;
    try {
      const records = await fetchSyncHttpCalendarProviders(authToken);
      if (records.length > 0) onFound();
    } catch {
      // There is nothing to tell the user before a calendar is shown. The next return checks again.
      checks.lastDay = null;
    }
  });
  useEffect(() => {
    const timer = setTimeout(() => void check(), FIRST_CHECK_DELAY);
    return () => clearTimeout(timer);
  }, [check]);
  return check;
}

/** Calls back when the window becomes visible, the service can be reached again, or the day turns. */
function useReturnOrNewDay(onReturn: () => void): void {
  const handleReturn = useStableCallback(onReturn);
  const { isOnline } = useSyncConnectivity();
  const wasOnline = useRef(isOnline);
  useEffect(() => {
    if (isOnline && !wasOnline.current) handleReturn();
    wasOnline.current = isOnline;
  }, [isOnline, handleReturn]);
  useEffect(() => {
    const handleVisibility = () => document.visibilityState !== 'hidden' && handleReturn();
    let day = new Date().getDate();
    const timer = setInterval(() => {
      const today = new Date().getDate();
      if (today === day) return;
      day = today;
      handleReturn();
    }, MINUTE);
    document.addEventListener('visibilitychange', handleVisibility);
    window.addEventListener('online', handleReturn);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', handleVisibility);
      window.removeEventListener('online', handleReturn);
    };
  }, [handleReturn]);
}

/**
 * Fetches the next events again from time to time, also while the window is hidden. Without this, the notifications
 * would not know what others have added, moved or cancelled.
 */
function useRefetchTimer(machine: CalendarsMachine | null): void {
  useEffect(() => {
    if (!machine) return;
    const timer = setInterval(() => {
      const { lastFetchedAt } = machine.getSnapshot().context;
      if (lastFetchedAt === null || Date.now() - lastFetchedAt < REFETCH_INTERVAL) return;
      machine.send({ type: 'REFETCH_EVENTS_MAYBE', date: new Date().getDate() });
    }, MINUTE);
    return () => clearInterval(timer);
  }, [machine]);
}

/**
 * Whether the accounts could not be read because there is no connection. The application shows that itself, and the
 * accounts are read again once the connection is back.
 */
function isConnectionLost({ error, errorData }: CalendarsMachineState): boolean {
  const isReading = error === 'error.fetchingProviders' || error === 'error.fetchingEvents';
  return isReading && getStatusCode(errorData) === undefined && isUnreachable(errorData);
}

const getToastId = (error: unknown) => `calendarsMachine:${error}`;

function useErrorToasts(machine: CalendarsMachine | null, onAccessDenied: () => void): void {
  const toasts = useMiniToastNotifications();
  const handleAccessDenied = useStableCallback(onAccessDenied);
  useEffect(() => {
    if (!machine) return;
    let shown: unknown[] = [];
    return machine.subscribe(({ context }) => {
      const { error, errorData } = context;
      if (shown[0] === error && shown[1] === errorData) return;
      // The toast stays until it is dismissed, but must not outlast a later success.
      if (!error) toasts.delete(getToastId(shown[0]));
      shown = [error, errorData];
      if (!error || isConnectionLost(context)) return;
      if (isScopeInsufficient(errorData)) return handleAccessDenied();
      toasts.set({
        ...errorNotification(<FormattedMessage id={`_.calendarMachine.${error}`} />),
        // A repeated failure replaces its toast.
        id: getToastId(error),
        onActionClick: () => machine.send({ type: 'DISMISS_ERROR' }),
      });
    });
  }, [machine, toasts, handleAccessDenied]);
}

/** The calendars must not be shown to the next user, nor stay on this computer. */
function useForgetOnSignOut(): void {
  const auth = useAuthService();
  const store = useStore();
  useEffect(
    () =>
      auth.subscribe('loggedOut', () => {
        forgetModule
          .load()
          .then(({ forgetCalendars }) => forgetCalendars(store))
          .catch(logErrorBound('CalendarsMachineManager: removing the calendars'));
      }),
    [auth, store],
  );
}
