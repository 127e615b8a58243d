/*
 * Builds the spec of a toast that needs no answer. With no action IDs there is nothing to click,
 * so both callbacks are stubs that fill required fields.
 */
import type { ReactNode } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { MiniToastNotificationSpec, MiniToastNotificationTheme } from './MiniToastNotificationSpec';

/** Creates a toast that has no button and dismisses itself. */
export function briefNotification(
  theme: MiniToastNotificationTheme,
  message: ReactNode,
): MiniToastNotificationSpec {
  return {
    id: createGlobalModelId(),
    theme,
    message,
    autoDismiss: true,
    actionsId: [],
    renderButton: () => null,
    onActionClick: () => {},
  };
}
