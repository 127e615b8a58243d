import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import type { ModalProps } from '../../kit/modals/openModal';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import type { ZapierType } from './openIntegration';
import './ZapierModal.css';

/** Lists the Zaps that connect the user's account with other services. */
export function ZapierModal({ type, isVisible, onClose }: ModalProps & { type: ZapierType }) {
  const { formatMessage } = useI18n();
  const theme = useIsAppThemeDark() ? 'dark' : 'light';
  const [isLoaded, setIsLoaded] = useState(false);
  const title = formatMessage('IntegrationsProvider.zapier.title');
  const query = new URLSearchParams({ services: 'velmo', type, theme });
  const script = `${getOutsideOrigin('zapier')}/apps/embed/widget.js?${query}`.replaceAll('&', '&amp;');
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => onClose()}>
      <CardModalContent>
        <CardModalContentHeader>{title}</CardModalContentHeader>
        <div className="ZapierModal">
          {!isLoaded && <LoadingSpinnerIcon size="medium" />}
          {/* Without `allow-same-origin`, the third party's script can't reach this page and its bridge. */}
          <iframe
            title={title}
            sandbox="allow-scripts allow-popups allow-popups-to-escape-sandbox allow-forms"
            srcDoc={`<!doctype html><meta name="color-scheme" content="${theme}"><body><script src="${script}"></script>`}
            onLoad={() => setIsLoaded(true)}
          />
        </div>
      </CardModalContent>
    </BackdropCardModal>
  );
}
