/*
 * Shows a third-party widget in a sandboxed frame inside a dialog. The same script address is used
 * twice: the frame runs it, and a separate request from this page probes whether it can be
 * reached. The probe's failure replaces the frame with an error message, while the frame's load
 * event removes the spinner.
 */
import { useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import type { ZapierType } from './IntegrationsProvider';
import './ZapierModal.css';

interface ZapierModalProps {
  type: ZapierType;
  isVisible: boolean;
  onClose: () => void;
}

/** Lists the Zaps that connect the user's account with other services. */
export function ZapierModal({ type, isVisible, onClose }: ZapierModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <CardModalContent>
        <Zaps type={type} />
      </CardModalContent>
    </BackdropCardModal>
  );
}

function Zaps({ type }: { type: ZapierType }) {
  const title = useI18n().formatMessage('IntegrationsProvider.zapier.title');
  const theme = useIsAppThemeDark() ? 'dark' : 'light';
  // The frame's load event fires even if the script inside it failed, so this can't stand for
  // success.
  const [isLoaded, setIsLoaded] = useState(false);
  // The error is wrapped in an object so that a rejection with a falsy value still counts as a
  // failure.
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const query = new URLSearchParams({ services: 'velmo', type, theme });
  // Changes with the type and the theme, which restarts the probe and reloads the frame. The
  // query's ampersands are escaped later because the address is placed in an HTML attribute.
  const script = `${getOutsideOrigin('zapier')}/apps/embed/widget.js?${query}`;
  useEffect(() => {
    // The frame is of another origin, so it can't tell this page that its script failed to load.
    const controller = new AbortController();
    // A no-cors response hides its status, so just a rejection is treated as a failure. A later
    // success clears an earlier error.
    fetchUncached(script, { mode: 'no-cors', signal: controller.signal }).then(
      () => setFailure(null),
      (error) => !controller.signal.aborted && setFailure({ error }),
    );
    // Cancels the probe for the former address; its rejection is then ignored above instead of
    // showing as an error.
    return () => controller.abort();
  }, [script]);
  return (
    <>
      <CardModalContentHeader>{title}</CardModalContentHeader>
      <div className="ZapierModal">
        {failure ? (
          <p role="alert">
            <RequestErrorMessage error={failure.error} />
          </p>
        ) : (
          <>
            {!isLoaded && <LoadingSpinnerIcon size="medium" />}
            {/* Without `allow-same-origin`, the third party's script can't reach this page and its bridge. */}
            <iframe
              title={title}
              sandbox="allow-scripts allow-popups allow-popups-to-escape-sandbox allow-forms"
              srcDoc={`<!doctype html><meta name="color-scheme" content="${theme}"><body><script src="${script.replaceAll('&', '&amp;')}"></script>`}
              onLoad={() => setIsLoaded(true)}
            />
          </>
        )}
      </div>
    </>
  );
}
