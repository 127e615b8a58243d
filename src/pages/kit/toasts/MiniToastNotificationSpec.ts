import type { ReactNode } from 'react';

export const MiniToastNotificationTheme = { DEFAULT: 'DEFAULT', ACTION: 'ACTION', ERROR: 'ERROR' } as const;
export type MiniToastNotificationTheme = keyof typeof MiniToastNotificationTheme;

/** Describes a toast to show. */
export interface MiniToastNotificationSpec {
  /** If a queued or visible toast has the same ID, this toast replaces it. */
  id?: string | undefined;
  theme: MiniToastNotificationTheme;
  /** A single line; longer text is truncated. */
  message: ReactNode;
  /** One button is rendered per ID. The caller chooses the IDs. */
  actionsId: readonly string[];
  renderButton: (actionId: string) => ReactNode;
  /** Called at most once, after the toast has been removed from the queue. */
  onActionClick: (actionId: string) => void;
  /** Removes the toast 3 seconds after `set`, even if it is still waiting in the queue. */
  autoDismiss?: boolean | undefined;
  /**
   * Dismisses a toast that has the button "DISMISS", as a click on that would, when the user has had time to read it:
   * at once, or as soon as the user does something else.
   */
  leaves?: 'onceRead' | 'atNextInput' | undefined;
  /** Removes the toast when another one is set, which would otherwise wait until the user dismisses this one. */
  yieldsToNext?: boolean | undefined;
  /** Steps aside for later toasts, and returns after them until it is dismissed. */
  stepsAside?: boolean | undefined;
  /** Called once, when the toast is first shown. */
  onEnter?: (() => void) | undefined;
}
