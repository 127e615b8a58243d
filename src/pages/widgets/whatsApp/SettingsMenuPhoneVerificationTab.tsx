/*
 * Renders one form that serves two steps in turn: entering a phone number, then entering the code
 * sent to it. The step, the loading flag and the error come from `useAuthPhoneVerification`. The
 * form itself keeps only what has been entered, and derives from the step which field, texts and
 * submit action apply. When the hook reports the phone as verified, an effect calls `onVerified`,
 * and the code field stays on screen until the parent replaces the tab.
 */
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { isServiceLocal } from '../../../model/config/getServiceOrigin';
import { AuthPageNetworkErrorStatus } from '../../auth/AuthPageNetworkErrorStatus';
import { AuthPhoneVerificationStep, useAuthPhoneVerification } from '../../auth/useAuthPhoneVerification';
import { ButtonBlock } from '../../kit/buttons/ButtonBlock';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { findPastedCode } from '../../kit/fields/findPastedCode';
import { AsyncPhoneField } from '../../kit/fields/phone/AsyncPhoneField';
import { TextField, type TextFieldHandle } from '../../kit/fields/TextField';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import './SettingsMenuPhoneVerificationTab.css';

/**
 * A code is complete at exactly this length, and the field is limited to it.
 */
const VERIFICATION_CODE_SIZE = 6;

interface SettingsMenuPhoneVerificationTabProps {
  /** Called once the phone number is verified. */
  onVerified: () => void;
}

/** Asks for the user's phone number, and then for the code that was sent to it. */
export function SettingsMenuPhoneVerificationTab({ onVerified }: SettingsMenuPhoneVerificationTabProps) {
  const { formatMessage } = useI18n();
  const { step, stepError, isStepLoading, isPhoneVerified, sendPhoneVerificationCode, verifyPhone } =
    useAuthPhoneVerification();
  // The number outlives its field, which is gone in the second step, because `resend` needs it
  // again.
  const [phone, setPhone] = useState({ phoneNumber: '', isValid: false });
  const [code, setCode] = useState('');
  const finish = useStableCallback(onVerified);
  // Depends on `finish` rather than on `onVerified`, which a parent may create anew on each
  // render.
  useEffect(() => {
    if (isPhoneVerified) finish();
  }, [isPhoneVerified, finish]);

  // The field with the focus must stay until this tab is replaced. Otherwise the focus would leave the menu.
  const isVerifying =
    step === AuthPhoneVerificationStep.VERIFYING_PHONE || step === AuthPhoneVerificationStep.VERIFIED;
  // Spaces around the code don't count: " 12345" fills the field but has five characters after
  // trimming, so it can't be submitted yet.
  const isComplete = isVerifying ? code.trim().length === VERIFICATION_CODE_SIZE : phone.isValid;
  const submit = (event: FormEvent) => {
    // Otherwise the browser would submit the form itself and load a new page.
    event.preventDefault();
    // Checked here as well as on the button, so that a submit during a running request doesn't
    // start a second one.
    if (!isComplete || isStepLoading) return;
    void (isVerifying ? verifyPhone(code.trim()) : sendPhoneVerificationCode(phone.phoneNumber));
  };
  const hasFailed = stepError !== AuthPageNetworkErrorStatus.NONE;
  const codeField = useRef<TextFieldHandle>(null);
  // The field is full, so the next code could not be typed behind the rejected one.
  useEffect(() => {
    // The ref is null while the phone number is being asked for, so a failure in that step selects
    // nothing.
    if (hasFailed) codeField.current?.select();
  }, [hasFailed]);
  const resend = () => {
    // The next code replaces this one.
    setCode('');
    // The click has moved the focus to the button. The user can type the next code without
    // clicking the field.
    codeField.current?.focus();
    void sendPhoneVerificationCode(phone.phoneNumber);
  };
  // Is `false` without a failure, and spreading `false` into a field adds no props.
  const error = hasFailed && {
    mode: 'error' as const,
    errorText: formatMessage(
      stepError === AuthPageNetworkErrorStatus.NETWORK_UNAVAILABLE
        ? 'SettingsMenuPhoneVerificationTab.error.message.network-unavailable'
        : 'SettingsMenuPhoneVerificationTab.error.message.unknown',
    ),
  };
  const codeLabel = formatMessage('SettingsMenuPhoneVerificationTab.verify.input-placeholder');
  return (
    <form className="SettingsMenuPhoneVerificationTab" onSubmit={submit}>
      <p>
        <FormattedMessage
          id={`SettingsMenuPhoneVerificationTab.${isVerifying ? 'verify' : 'register'}.message`}
        />
      </p>
      {isServiceLocal() && <p>{formatMessage('SettingsMenuWhatsAppTab.sample')}</p>}
      {isVerifying ? (
        <TextField
          {...error}
          ref={codeField}
          autoFocus
          inputMode="numeric"
          autoComplete="one-time-code"
          aria-label={codeLabel}
          placeholder={codeLabel}
          maxLength={VERIFICATION_CODE_SIZE}
          value={code}
          onChange={setCode}
          onPaste={(event) => {
            // A code found in the pasted text replaces the whole value. Inserted at the caret, it
            // could be cut off by `maxLength`. If none is found, the browser pastes as usual.
            const pasted = findPastedCode(event);
            if (!pasted) return;
            event.preventDefault();
            setCode(pasted);
          }}
        />
      ) : (
        <AsyncPhoneField {...error} name="phone" onChange={setPhone} />
      )}
      <ButtonBlock submit theme="primary" disabled={!isComplete} isLoading={isStepLoading}>
        <FormattedMessage
          id={`SettingsMenuPhoneVerificationTab.${isVerifying ? 'verify' : 'register'}.button`}
        />
      </ButtonBlock>
      {isVerifying && (
        <p className="SettingsMenuPhoneVerificationTab__resend">
          <FormattedMessage id="AppLoginTwoFactorCodeTab.resendQuestion" />{' '}
          <ButtonInlineText theme="action" onClick={resend}>
            <FormattedMessage id="AppLoginTwoFactorCodeTab.resendButton" />
          </ButtonInlineText>
        </p>
      )}
    </form>
  );
}
