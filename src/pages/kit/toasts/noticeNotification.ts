/*
 * Builds a spec for a plain message with stub callbacks. It sets no ID, so
 * `createNotificationFromSpec` creates one.
 */
import type { ReactNode } from 'react';
import type { MiniToastNotificationSpec, MiniToastNotificationTheme } from './MiniToastNotificationSpec';

/** Creates a toast without buttons that dismisses itself. */
export function noticeNotification(
  message: ReactNode,
  theme: MiniToastNotificationTheme = 'DEFAULT',
): MiniToastNotificationSpec {
  return {
    theme,
    message,
    actionsId: [],
    renderButton: () => null,
    onActionClick: () => {},
    autoDismiss: true,
  };
}
