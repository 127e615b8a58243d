import type { CaptchaProof } from '../../bridge/DesktopAuthPrerender';
import { RECAPTCHA_SITE_KEY, RecaptchaAction } from '../../model/config/thirdPartyServices';

/**
 * Creates the captcha proof for a registration. This application runs no captcha, so the token is empty and
 * the service decides whether to accept the request.
 */
export function createEmailRegistrationCaptcha(): CaptchaProof {
  return { action: RecaptchaAction.EmailRegistration, siteKey: RECAPTCHA_SITE_KEY, token: '' };
}
