import { ArrowRight } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import {
  type AuthCheckEmailErrorStatus,
  AuthCheckEmailStatus,
  isAuthCheckEmailStatusError,
} from '../../../auth/AuthCheckEmailStatus';
import { useAuthCheckEmail } from '../../../auth/useAuthCheckEmail';
import { BareButton } from '../../../kit/buttons/BareButton';
import { EmailField } from '../../../kit/fields/EmailField';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { AppLoginLastUsed } from '../AppLoginLastUsed';
import { useTrackOnce } from '../useTrackOnce';
import './AppLoginEmailChecker.css';

const ERRORS: Record<AuthCheckEmailErrorStatus, MessageId> = {
  [AuthCheckEmailStatus.BAD_REQUEST]: 'AppLoginEmailChecker.errors.badRequest',
  [AuthCheckEmailStatus.NETWORK_UNAVAILABLE]: 'AppLoginEmailChecker.errors.connectivity',
  [AuthCheckEmailStatus.INTERNAL_SERVER_ERROR]: 'AppLoginEmailChecker.errors.unknown',
  [AuthCheckEmailStatus.UNKNOWN_ERROR]: 'AppLoginEmailChecker.errors.unknown',
};

export interface CheckedEmail {
  email: string;
  isUserExists: boolean;
  mustUseCaptcha: boolean;
}

interface AppLoginEmailCheckerProps {
  email: string;
  onEmailChange: (email: string) => void;
  autoFocus?: boolean | undefined;
  lastUsed?: boolean | undefined;
  onEmailChecked: (checked: CheckedEmail) => void;
}

/** Asks for an email address and checks whether it has an account, which determines the next step. */
export function AppLoginEmailChecker({
  email,
  onEmailChange,
  autoFocus = false,
  lastUsed = false,
  onEmailChecked,
}: AppLoginEmailCheckerProps) {
  const { formatMessage } = useI18n();
  const trackOnce = useTrackOnce();
  const { checkEmail, checkEmailEmail, checkEmailStatus: status, mustUseCaptcha } = useAuthCheckEmail();
  const [isErrorShown, setIsErrorShown] = useState(false);
  const isLoading = status === AuthCheckEmailStatus.LOADING;
  const isDisabled = isLoading || !isValidEmail(email);
  const errorId = isErrorShown && isAuthCheckEmailStatusError(status) ? ERRORS[status] : undefined;

  const handleStatus = useEffectEvent(() => {
    if (!checkEmailEmail) return;
    if (status === AuthCheckEmailStatus.USER_EXIST || status === AuthCheckEmailStatus.USER_DOES_NOT_EXIST) {
      const isUserExists = status === AuthCheckEmailStatus.USER_EXIST;
      onEmailChecked({ email: checkEmailEmail, isUserExists, mustUseCaptcha });
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once per status change.
  useEffect(() => handleStatus(), [status]);

  return (
    <form
      className="AppLoginEmailChecker"
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        if (isDisabled) return;
        setIsErrorShown(true);
        checkEmail(email);
      }}
    >
      <EmailField
        name="email"
        autoComplete="username"
        theme="login"
        autoFocus={autoFocus}
        aria-label={formatMessage('AppLoginEmailChecker.placeholder')}
        placeholder={formatMessage('AppLoginEmailChecker.placeholder')}
        value={email}
        // Use `readOnly`, because a disabled field would lose the focus.
        readOnly={isLoading}
        onChange={(text) => {
          trackOnce('funnel_sign_up_started_typing_email');
          setIsErrorShown(false);
          onEmailChange(text);
        }}
        mode={errorId ? 'error' : 'default'}
        errorText={errorId && <FormattedMessage id={errorId} />}
        privateInSessionReplay
        endElement={
          <>
            {/* The mark gives way to the typed address. */}
            {lastUsed && email === '' && <AppLoginLastUsed />}
            <BareButton
              type="submit"
              className="AppLoginEmailChecker__submit"
              aria-label={formatMessage('_.buttons.continue')}
              disabled={isDisabled}
            >
              {isLoading ? <LoadingSpinnerIcon /> : <ArrowRight className="rtl-mirror-icon" aria-hidden />}
            </BareButton>
          </>
        }
      />
    </form>
  );
}
