import type { CaptchaProof } from '../../bridge/DesktopAuthPrerender';
import { RECAPTCHA_SITE_KEY, RecaptchaAction } from '../../model/config/thirdPartyServices';

/** For a service that asks for a captcha. None runs in this application: without a token the service decides alone. */
export function createEmailRegistrationCaptcha(): CaptchaProof {
  return { action: RecaptchaAction.EmailRegistration, siteKey: RECAPTCHA_SITE_KEY, token: '' };
}
