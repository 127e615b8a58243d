/*
 * Shows a row of one-character inputs for the emailed code, whose value is held by the caller. A
 * code is submitted when the last slot is filled, when a code is pasted or when the form is
 * submitted. After a rejection the old code stays visible with the focus on the first slot, and
 * the next typed character replaces it as a whole. The `startsAnew` ref carries that state between
 * the effect, which sets it, and the key and pointer handlers, which clear it.
 */
import { OTPField } from '@base-ui/react';
import { type ClipboardEvent, type KeyboardEvent, useEffect, useId, useRef } from 'react';
import { flushSync } from 'react-dom';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { findPastedCode } from '../../../kit/fields/findPastedCode';
import { useAutoFocus } from '../../../kit/fields/useAutoFocus';
import { AppLoginError } from '../AppLoginError';
import { AppLoginForm } from '../AppLoginForm';
import { type AuthErrorMessages, getAuthErrorMessageId } from '../getAuthErrorMessageId';
import './AppLoginTwoFactorCodeTab.css';

const VERIFICATION_CODE_LENGTH = 6;
/**
 * Slot numbers from 1 to 6. They serve as keys, as the spoken number of a slot and to find the one
 * that gets the ref.
 */
const SLOTS = Array.from({ length: VERIFICATION_CODE_LENGTH }, (_, index) => index + 1);

const ERRORS: AuthErrorMessages = {
  [AuthStatusCode.UNAUTHORIZED]: '_.auth.errors.invalidVerificationCode',
  [AuthStatusCode.RATE_LIMIT]: '_.auth.errors.rate-limit',
};

interface AppLoginTwoFactorCodeTabProps {
  email: string;
  code: string;
  onCodeChange: (code: string) => void;
  status: AuthStatusCode;
  isLoading: boolean;
  /** Resolves to true if a new code was sent. */
  onResend: () => Promise<boolean>;
  onSubmit: (code: string) => void;
}

/** The step for entering the verification code that is emailed after the password is accepted. */
export function AppLoginTwoFactorCodeTab({
  email,
  code,
  onCodeChange,
  status,
  isLoading,
  onResend,
  onSubmit,
}: AppLoginTwoFactorCodeTabProps) {
  const title = useI18n().formatMessage('AppLogin.tab.title.verificationCode');
  const id = useId();
  const firstSlot = useRef<HTMLInputElement>(null);
  useAutoFocus(firstSlot, true);
  // Clicking the button took the focus away from the code, so it is returned for typing the new
  // one. If nothing was sent, the focus stays on the button.
  const resend = async () => {
    if (!(await onResend())) return;
    firstSlot.current?.focus();
  };

  const isRejected = !isLoading && status === AuthStatusCode.UNAUTHORIZED;
  /** Whether the next typed character begins a new code. Any other key or a click corrects the shown one. */
  const startsAnew = useRef(false);
  // Runs when `isRejected` changes, not on each render. Loading turns it false during a check, so
  // a second wrong code makes it true again and moves the focus once more.
  useEffect(() => {
    startsAnew.current = isRejected;
    if (isRejected) firstSlot.current?.focus();
  }, [isRejected]);
  // Runs in the capture phase, before the field handles the key. `flushSync` renders the empty
  // value at once, so the field adds the character to an empty code: after a rejected '123456',
  // typing 7 leaves '7'. A `key` of length 1 is a printable character, unlike 'Backspace', and
  // Ctrl or Meta shortcuts don't clear the code.
  const handleKeyDown = ({ key, ctrlKey, metaKey }: KeyboardEvent) => {
    // Some keyboards have the digits above other characters.
    if (key === 'Shift' || key === 'CapsLock') return;
    if (startsAnew.current && key.length === 1 && !ctrlKey && !metaKey) flushSync(() => onCodeChange(''));
    // The first key other than Shift or CapsLock uses up the flag, so the characters after it
    // extend the new code.
    startsAnew.current = false;
  };
  // When a code is found in the clipboard, the default paste is cancelled and the code replaces
  // the whole value. It is submitted directly from `pasted`, because the `code` prop still holds
  // the old value here. Without a match, the event goes on to the field.
  const handlePaste = (event: ClipboardEvent) => {
    const pasted = findPastedCode(event);
    if (!pasted) return;
    event.preventDefault();
    onCodeChange(pasted);
    onSubmit(pasted);
  };
  // Guards both the button and the submit handler: 5 characters do nothing, 6 can be sent.
  const isComplete = code.length === VERIFICATION_CODE_LENGTH;

  // `dir="ltr"` keeps the slots in reading order of the code even in a right-to-left interface.
  // The button remains useful after `onValueComplete` has fired, since it can send an unchanged
  // code again.
  return (
    <AppLoginForm
      className="AppLoginTwoFactorCodeTab"
      onSubmit={() => isComplete && onSubmit(code)}
      message={!isLoading && <AppLoginError id={getAuthErrorMessageId(status, ERRORS)} />}
    >
      <label htmlFor={id}>
        <FormattedMessage
          id="AppLoginTwoFactorCodeTab.subHeader"
          values={{ email: <bdi data-private="lipsum">{email}</bdi> }}
        />
      </label>
      <OTPField.Root
        id={id}
        className="AppLoginTwoFactorCodeTab__code"
        dir="ltr"
        length={VERIFICATION_CODE_LENGTH}
        validationType="alphanumeric"
        value={code}
        onValueChange={onCodeChange}
        onValueComplete={onSubmit}
        onKeyDownCapture={handleKeyDown}
        onPasteCapture={handlePaste}
        onPointerDown={() => {
          startsAnew.current = false;
        }}
      >
        {SLOTS.map((slot) => (
          <OTPField.Input
            key={slot}
            ref={slot === 1 ? firstSlot : undefined}
            aria-label={slot === 1 ? undefined : `${title} ${slot}`}
          />
        ))}
      </OTPField.Root>
      <ButtonRounded theme="login" submit disabled={!isComplete}>
        <FormattedMessage id="AppLoginTwoFactorCodeTab.verify" />
      </ButtonRounded>
      <p>
        <FormattedMessage id="AppLoginTwoFactorCodeTab.resendQuestion" />{' '}
        <ButtonInlineText onClick={resend}>
          <FormattedMessage id="AppLoginTwoFactorCodeTab.resendButton" />
        </ButtonInlineText>
        <br />
        <FormattedMessage id="AppLoginTwoFactorCodeTab.codeValidity" />
      </p>
    </AppLoginForm>
  );
}
