/*
 * Defines the service through which components queue, remove and hide toasts, and the hook that
 * gets it from the nearest provider.
 */
import { createContext, useContext } from 'react';
import type { MiniToastNotificationSpec } from './MiniToastNotificationSpec';

export interface MiniToastNotificationsService {
  set(spec: MiniToastNotificationSpec): void;
  /**
   * Does nothing if no toast in the queue has this ID.
   */
  delete(id: string): void;
  deleteAll(): void;
  /** Hides the toasts but keeps them queued until `resume`. */
  pause(): void;
  resume(): void;
}

export const MiniToastNotificationsContext = createContext<MiniToastNotificationsService | null>(null);

export function useMiniToastNotifications(): MiniToastNotificationsService {
  const service = useContext(MiniToastNotificationsContext);
  // The context defaults to null, so a forgotten provider fails here instead of losing toasts
  // silently.
  if (!service) {
    throw new Error('useMiniToastNotifications(): there is no MiniToastNotificationsProvider above');
  }
  return service;
}
