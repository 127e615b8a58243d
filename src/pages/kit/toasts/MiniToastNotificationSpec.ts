import type { ReactNode } from 'react';

export const MiniToastNotificationTheme = { DEFAULT: 'DEFAULT', ACTION: 'ACTION', ERROR: 'ERROR' } as const;
export type MiniToastNotificationTheme = keyof typeof MiniToastNotificationTheme;

/** What callers show. */
export interface MiniToastNotificationSpec {
  /** A toast with the id of a waiting or shown one takes its place. */
  id?: string | undefined;
  theme: MiniToastNotificationTheme;
  /** One line. */
  message: ReactNode;
  /** One button for each; the ids mean something to the caller alone. */
  actionsId: readonly string[];
  renderButton: (actionId: string) => ReactNode;
  /** Called once; the toast has gone by then. */
  onActionClick: (actionId: string) => void;
  /** Goes 3 seconds after it was set. */
  autoDismiss?: boolean | undefined;
  /** It is the one that is shown now. */
  onEnter?: (() => void) | undefined;
}
