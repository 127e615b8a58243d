import type { ReactNode } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { briefNotification } from './briefNotification';
import { type MiniToastNotificationSpec, MiniToastNotificationTheme } from './MiniToastNotificationSpec';

const PLEASE_TRY_AGAIN = <FormattedMessage id="_.errors.unknown.please-try-again" />;

/** Creates an error toast that stays until the user dismisses it, or has read it and does something else. */
export function errorNotification(message: ReactNode = PLEASE_TRY_AGAIN): MiniToastNotificationSpec {
  return {
    id: createGlobalModelId(),
    theme: MiniToastNotificationTheme.ERROR,
    message,
    actionsId: ['DISMISS'],
    renderButton: () => <FormattedMessage id="_.buttons.dismiss" />,
    onActionClick: () => {},
    stepsAside: true,
    leaves: 'atNextInput',
  };
}

/** Creates an error toast without a button that dismisses itself. */
export function briefErrorNotification(message: ReactNode = PLEASE_TRY_AGAIN): MiniToastNotificationSpec {
  return briefNotification(MiniToastNotificationTheme.ERROR, message);
}
