/*
 * Keeps the settings that the service has confirmed apart from the changes still on their way, and
 * lays the latter over the former for display. Changes are sent one after the other; when one is
 * settled, it leaves the pending list, which reveals either the newly saved setting or the old
 * one.
 */
import { useEffect, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import type { AuthToken } from '../rest/makeRequest';
import { RequestErrorMessage } from '../rest/RequestErrorMessage';
import { useServiceRequest } from '../rest/useServiceRequest';
import {
  type CardReminderSetting,
  fetchSyncHttpCardReminderSettings,
  fetchSyncHttpDeleteCardReminderSetting,
  fetchSyncHttpUpdateCardReminderSetting,
} from './cardReminderRequests';

function saveSetting(authToken: AuthToken, item: CardReminderSetting): Promise<void> {
  // A setting without `reminderSettings` stands for none at all, so it is deleted.
  return item.reminderSettings
    ? fetchSyncHttpUpdateCardReminderSetting({ authToken, item })
    : fetchSyncHttpDeleteCardReminderSetting({ authToken, spaceId: item.spaceId });
}

/**
 * Loads the user's default card reminders, one setting per workspace. A change is shown at once and undone if the
 * service doesn't accept it.
 */
export function useCardReminderSettings() {
  const fetchSettings = useServiceRequest(fetchSyncHttpCardReminderSettings);
  const save = useServiceRequest(saveSetting);
  const toasts = useMiniToastNotifications();
  const [saved, setSaved] = useState<readonly CardReminderSetting[] | null>(null);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const [pending, setPending] = useState<readonly CardReminderSetting[]>([]);
  const lastRequest = useRef(Promise.resolve());

  useEffect(() => {
    // A failure stops loading until `retry` clears it, which runs this effect again.
    if (failure) return;
    const controller = new AbortController();
    fetchSettings(controller.signal).then(setSaved, (error) => {
      if (controller.signal.aborted) return;
      logError(error, 'useCardReminderSettings()');
      setFailure({ error });
    });
    return () => controller.abort();
  }, [fetchSettings, failure]);

  const send = async (item: CardReminderSetting) => {
    // Catching the error also keeps the queue alive: after a rejection, `then` would skip the
    // changes that follow.
    try {
      await save(item);
      setSaved((items) => items?.map((other) => (other.spaceId === item.spaceId ? item : other)) ?? null);
    } catch (error) {
      logError(error, 'useCardReminderSettings()');
      const message = <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />;
      toasts.set(briefNotification('ERROR', message));
    }
    // Compares by identity, so a newer change for the same workspace stays pending. If changes A
    // and B are queued and A is settled, B is still shown; if B then fails, A is.
    setPending((items) => items.filter((other) => other !== item));
  };

  return {
    /** Null until loaded. */
    settings:
      saved?.map((item) => pending.findLast(({ spaceId }) => spaceId === item.spaceId) ?? item) ?? null,
    failure,
    retry: () => setFailure(null),
    change(item: CardReminderSetting): void {
      setPending((items) => [...items, item]);
      // Each request replaces a whole setting, so they must reach the service in order.
      lastRequest.current = lastRequest.current.then(() => send(item));
    },
  };
}
