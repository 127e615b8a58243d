import { logError } from '../../base/logError';
import { AuthPageNetworkErrorStatus } from './AuthPageNetworkErrorStatus';
import { useAccountAction } from './useAccountAction';
import { useAuth } from './useAuth';

export enum AuthPhoneVerificationStep {
  REGISTER_PHONE = 0,
  /** The code has been sent. */
  VERIFYING_PHONE = 1,
  DETACHING_PHONE = 2,
  VERIFIED = 3,
}

const { REGISTER_PHONE, VERIFYING_PHONE, DETACHING_PHONE, VERIFIED } = AuthPhoneVerificationStep;

/** For each operation, the step while it is pending or has failed, and the step after it succeeds. */
const STEPS = {
  sendPhoneVerificationCode: { during: REGISTER_PHONE, after: VERIFYING_PHONE },
  resendCode: { during: VERIFYING_PHONE, after: VERIFYING_PHONE },
  verifyCode: { during: VERIFYING_PHONE, after: VERIFIED },
  detachPhone: { during: DETACHING_PHONE, after: REGISTER_PHONE },
};

/** Verifies a phone number with a code that is sent to it, or removes the number from the account. */
export function useAuthPhoneVerification() {
  const { auth, isPending, isPhoneVerified } = useAuth();
  const { action, isLoading, error, run } = useAccountAction<keyof typeof STEPS>();
  const start = async (operation: keyof typeof STEPS, request: () => Promise<void>) => {
    if (isPending) return;
    await run(operation, () =>
      request().catch((failure) => {
        logError(failure, `useAuthPhoneVerification() - ${operation}()`);
        throw failure;
      }),
    );
  };
  const hasSucceeded = !isLoading && error === AuthPageNetworkErrorStatus.NONE;
  const step = action ? STEPS[action][hasSucceeded ? 'after' : 'during'] : REGISTER_PHONE;
  return {
    isPhoneVerified,
    isStepLoading: isLoading,
    step: isPhoneVerified ? VERIFIED : step,
    // The number is still verified after a failed removal, but that error must be shown.
    stepError: isPhoneVerified && action !== 'detachPhone' ? AuthPageNetworkErrorStatus.NONE : error,
    sendPhoneVerificationCode: (phoneNumber: string) =>
      start(step === VERIFYING_PHONE ? 'resendCode' : 'sendPhoneVerificationCode', () =>
        auth.sendPhoneVerificationCode(phoneNumber),
      ),
    verifyPhone: (code: string) => start('verifyCode', () => auth.verifyCode(code)),
    detachPhone: () => start('detachPhone', () => auth.detachPhone()),
  };
}
