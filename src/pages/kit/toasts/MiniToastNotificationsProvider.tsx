/*
 * Keeps the queue of toasts and gives descendants a service to change it, while
 * `MiniToastNotifications` shows the first entry. The service is created once per provider, so
 * effects can depend on it without running again. It changes the queue only through update
 * functions, which receive the current queue, and so it can't work on an outdated one.
 */
import { partition } from 'es-toolkit';
import { type ReactNode, useState } from 'react';
import { useUnmount } from '../hooks/useUnmount';
import { createNotificationFromSpec, type QueuedNotification } from './createNotificationFromSpec';
import type { MiniToastNotificationSpec } from './MiniToastNotificationSpec';
import { MiniToastNotifications } from './MiniToastNotifications';
import {
  MiniToastNotificationsContext,
  type MiniToastNotificationsService,
} from './MiniToastNotificationsContext';

/** Milliseconds until a toast with `autoDismiss` is removed. */
export const DISMISS_TIMEOUT = 3000;

const EMPTY_NOTIFICATIONS: readonly QueuedNotification[] = [];

type UpdateQueue = (update: (queue: readonly QueuedNotification[]) => readonly QueuedNotification[]) => void;

function createService(
  updateQueue: UpdateQueue,
  setIsPaused: (isPaused: boolean) => void,
  timers: Set<ReturnType<typeof setTimeout>>,
): MiniToastNotificationsService {
  const deleteNotification = (id: string) => updateQueue((queue) => queue.filter((other) => other.id !== id));
  return {
    set(spec: MiniToastNotificationSpec) {
      const notification = createNotificationFromSpec(spec, deleteNotification);
      const { id } = notification;
      updateQueue((all) => {
        // A toast that yields stays if it has the new toast's ID, because the replacement takes
        // over its place.
        const queue = all.filter((other) => other.id === id || !other.yieldsToNext);
        const index = queue.findIndex((other) => other.id === id);
        if (index !== -1) return queue.with(index, notification);
        // Toasts that step aside stay at the end. If E does so and A doesn't, setting B turns [A,
        // E] into [A, B, E]. A new one that steps aside itself still goes before the older E.
        const [waiting, others] = partition(queue, (other) => !!other.stepsAside);
        return [...others, notification, ...waiting];
      });
      // A later toast may have taken its ID.
      const dismiss = () => {
        timers.delete(timer);
        updateQueue((queue) => queue.filter((other) => other !== notification));
      };
      if (!spec.autoDismiss) return;
      // `dismiss` refers to `timer` before its declaration, which works because it runs only after
      // the timeout.
      const timer = setTimeout(dismiss, DISMISS_TIMEOUT);
      timers.add(timer);
    },
    delete: deleteNotification,
    // Timers that are still running find their toast gone and change nothing.
    deleteAll: () => updateQueue(() => EMPTY_NOTIFICATIONS),
    // Pausing doesn't stop the timers, so a toast with `autoDismiss` may be gone by the time of
    // `resume`.
    pause: () => setIsPaused(true),
    resume: () => setIsPaused(false),
  };
}

/** Lets descendants show toasts at the bottom of the window through `useMiniToastNotifications`. */
export function MiniToastNotificationsProvider({ children }: { children?: ReactNode }) {
  const [queue, setQueue] = useState(EMPTY_NOTIFICATIONS);
  const [isPaused, setIsPaused] = useState(false);
  const [timers] = useState(() => new Set<ReturnType<typeof setTimeout>>());
  const [service] = useState(() => createService(setQueue, setIsPaused, timers));
  // Timers left over from `autoDismiss` would otherwise fire after the provider is gone.
  useUnmount(() => timers.forEach(clearTimeout));

  return (
    <MiniToastNotificationsContext value={service}>
      {children}
      <MiniToastNotifications notifications={isPaused ? EMPTY_NOTIFICATIONS : queue} />
    </MiniToastNotificationsContext>
  );
}
