/*
 * Recognises the service error for a full workspace and builds the toast shown for it. The check
 * narrows an unknown error to HttpError, the type the toast builder needs to read the limit from
 * the payload.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { HttpError } from '../../../model/errors/HttpError';
import { getContactFormUrl } from '../../../model/utils/getContactFormUrl';
import { errorNotification } from '../../kit/toasts/errorNotification';
import type { MiniToastNotificationSpec } from '../../kit/toasts/MiniToastNotificationSpec';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import { isHttpError } from '../rest/createHttpError';
import { ERROR_MAX_MEMBERS_LIMIT } from '../rest/serviceErrorCodes';

export function isMemberLimitError(error: unknown): error is HttpError {
  return isHttpError(error) && error.errorCode === ERROR_MAX_MEMBERS_LIMIT;
}

/** The toast for a workspace that is full. It offers to contact the sales team. */
export function memberLimitNotification({ payload }: HttpError): MiniToastNotificationSpec {
  // Converts the limit to a number for the message, so 25 and '25' both give 25.
  const values = { maxMembers: Number(payload?.max_members) };
  return {
    ...errorNotification(
      <FormattedMessage id="OnboardingAddTeammatesTab.error-add-max-members" values={values} />,
    ),
    actionsId: ['CONTACT_SUPPORT', 'DISMISS'],
    renderButton: (id) => (
      <FormattedMessage id={id === 'DISMISS' ? '_.buttons.dismiss' : '_.buttons.contact-support'} />
    ),
    // Dismissing opens nothing here; the other action opens the contact form in a new window.
    onActionClick(id) {
      if (id !== 'DISMISS') openNewWindowUrl(getContactFormUrl('', '', 'sales'));
    },
  };
}
