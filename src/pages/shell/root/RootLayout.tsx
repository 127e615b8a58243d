import { useEffect } from 'react';
import { NotificationsProvider } from '../../data/notifications/NotificationsProvider';
import { LeaveGuardsContext } from '../../kit/modals/LeaveGuards';
import { DeepLinkerContext } from '../../navigation/deepLinks/DeepLinkerContext';
import { App } from '../app/App';
import { useStartObjects } from '../start/StartObjectsContext';
import { AppDownloads } from './AppDownloads';
import { AppSaveFailure } from './AppSaveFailure';
import { Root } from './Root';
import { ServerSyncGuard } from './ServerSyncGuard';

/** When the page started loading, in epoch milliseconds. Set by an inline script of index.html. */
declare const _INITIALIZE_NOW_: number;

/** Wraps all routes, so that the error boundary in `Root` covers every screen. */
export function RootLayout() {
  const startObjects = useStartObjects();
  const { analytics, auth, deepLinker, leaveGuards, notificationManager, storage, sync } = startObjects;
  useEffect(
    () => analytics.track('load_time', { extra_double1: Date.now() - _INITIALIZE_NOW_ }),
    [analytics],
  );
  return (
    <DeepLinkerContext value={deepLinker}>
      <LeaveGuardsContext value={leaveGuards}>
        <Root {...startObjects}>
          <ServerSyncGuard sync={sync} auth={auth} />
          <AppSaveFailure />
          <AppDownloads />
          <NotificationsProvider manager={notificationManager}>
            <App storage={storage} sync={sync} />
          </NotificationsProvider>
        </Root>
      </LeaveGuardsContext>
    </DeepLinkerContext>
  );
}
