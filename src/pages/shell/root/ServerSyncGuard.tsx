/*
 * Checks after each of the sync and auth events below whether work is still unsaved, and attaches
 * or detaches a `beforeunload` listener to match. It renders nothing.
 */
import { useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useLatest } from '../../kit/hooks/useLatest';
import type { StartObjects } from '../start/createInitialPropsPromiseForRenderer';

/** Asks for confirmation before the page unloads while there are unsynced changes. */
export function ServerSyncGuard({ sync, auth }: Pick<StartObjects, 'auth' | 'sync'>): null {
  const message = useLatest(useI18n().formatMessage('ServerSyncGuard.syncLostMessage'));

  useEffect(() => {
    const guard = (event: BeforeUnloadEvent) => {
      event.preventDefault();
      event.returnValue = message.current;
    };
    // Either condition alone keeps the guard: with a clean sync but a user details update that is
    // not idle, the listener is added again.
    const update = () => {
      removeEventListener('beforeunload', guard);
      const isSaved = !sync.isDirty() && auth.getUpdateUserDetailsStatus() === 'idle';
      if (!isSaved) addEventListener('beforeunload', guard);
    };
    const releases = [
      sync.on('sync', update),
      sync.on('will-update', update),
      sync.on('connectivity-change', update),
      auth.subscribe('loggedIn', update),
      auth.subscribe('loggedOut', update),
      auth.subscribe('userDetailsUpdateStatusChange', update),
      auth.subscribe('userDetailsUpdate', update),
    ];
    // The next run of the effect creates a new `guard`, which could not remove this one.
    return () => {
      removeEventListener('beforeunload', guard);
      for (const release of releases) release();
    };
  }, [sync, auth, message]);

  return null;
}
