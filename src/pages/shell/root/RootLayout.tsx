import { useEffect } from 'react';
import { DeepLinkerContext } from '../../navigation/deepLinks/DeepLinkerContext';
import { App } from '../app/App';
import { useStartObjects } from '../start/StartObjectsContext';
import { Root } from './Root';
import { ServerSyncGuard } from './ServerSyncGuard';

/** Set by the document's own script, before this one was loaded; epoch milliseconds. */
declare const _INITIALIZE_NOW_: number;

/** Stands around every screen, so that its error boundary catches what any of them throws. */
export function RootLayout() {
  const startObjects = useStartObjects();
  const { analytics, auth, deepLinker, storage, sync } = startObjects;
  useEffect(
    () => analytics.track('load_time', { extra_double1: Date.now() - _INITIALIZE_NOW_ }),
    [analytics],
  );
  return (
    <DeepLinkerContext value={deepLinker}>
      <Root {...startObjects}>
        <ServerSyncGuard sync={sync} auth={auth} />
        <App storage={storage} sync={sync} />
      </Root>
    </DeepLinkerContext>
  );
}
