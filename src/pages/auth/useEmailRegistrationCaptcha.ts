/*
 * Requests a captcha token in the background as soon as a registration needs one, and keeps it in
 * a ref until the returned function builds the proof. The request and the proof are not tied
 * together: a proof can be created before the token has arrived.
 */
import { useEffect, useRef } from 'react';
import { logErrorBound } from '../../base/logError';
import type { CaptchaProof } from '../../bridge/DesktopAuthPrerender';
import { getOutsideOrigin } from '../../model/config/getOutsideOrigin';
import { RECAPTCHA_SITE_KEY, RecaptchaAction } from '../../model/config/thirdPartyServices';
import { useStableCallback } from '../kit/hooks/useStableCallback';
import { loadScriptOnce } from '../kit/utils/loadScriptOnce';

interface CaptchaApi {
  ready(callback: () => void): void;
  execute(siteKey: string, options: { action: string }): Promise<string>;
}

declare const grecaptcha: { readonly enterprise: CaptchaApi };

/**
 * Kept outside the hook, so that all its users share one loader.
 */
let loadCaptcha: (() => Promise<unknown>) | undefined;

async function requestToken(): Promise<string> {
  loadCaptcha ??= loadScriptOnce(
    `${getOutsideOrigin('recaptcha')}/enterprise.js?render=${RECAPTCHA_SITE_KEY}`,
  );
  await loadCaptcha();
  // The script defines this global, so it can only be read once loading has finished. `execute`
  // must also wait for `ready`.
  const { enterprise } = grecaptcha;
  await new Promise<void>((resolve) => enterprise.ready(resolve));
  return enterprise.execute(RECAPTCHA_SITE_KEY, { action: RecaptchaAction.EmailRegistration });
}

/**
 * Requests a token from the invisible captcha while a registration needs one. Returns a function that creates the
 * registration's proof. Without a token, the service decides whether to accept the request.
 */
export function useEmailRegistrationCaptcha(isNeeded: boolean): () => CaptchaProof | undefined {
  // A ref, because an arriving token needs no new render. It keeps its initial value if the
  // request fails, and the proof is still created.
  const token = useRef('');
  useEffect(() => {
    if (!isNeeded) return;
    requestToken().then(
      (received) => {
        token.current = received;
      },
      logErrorBound('useEmailRegistrationCaptcha()', 'debug'),
    );
  }, [isNeeded]);
  return useStableCallback(() =>
    isNeeded
      ? { action: RecaptchaAction.EmailRegistration, siteKey: RECAPTCHA_SITE_KEY, token: token.current }
      : undefined,
  );
}
