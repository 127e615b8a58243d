/*
 * Shows a sticky that offers the WhatsApp connection and holds the whole setup in its large form.
 * Connection switches between two tabs: phone verification, then the WhatsApp settings, and back
 * to verification if the phone is detached. The sticky and the panel inside it end through the
 * same onClose from the parent.
 */
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { useAuth } from '../../../auth/useAuth';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Sticky2 } from '../../../kit/sticky/Sticky2';
import { IntegrationIcon } from '../../../widgets/integrations/IntegrationIcon';
import { SettingsMenuPhoneVerificationTab } from '../../../widgets/whatsApp/SettingsMenuPhoneVerificationTab';
import { SettingsMenuWhatsAppTab } from '../../../widgets/whatsApp/SettingsMenuWhatsAppTab';
import { useWhatsApp } from '../../../widgets/whatsApp/useWhatsApp';
import { StickyOffer } from './StickyOffer';
import './ConnectWhatsAppTeams.css';

/** Offers to send the workspace's messages to WhatsApp. */
export function ConnectWhatsAppTeams({ onClose }: { onClose: () => void }) {
  const title = useI18n().formatMessage('_.onboarding.connectWhatsappTeams.thumbnailTitle');
  return (
    <Sticky2 label={title} onClose={onClose}>
      {{
        thumbnail: (
          <StickyOffer
            picture={
              <div className="ConnectWhatsAppTeams__picture">
                <IntegrationIcon name="whatsapp" size={48} />
              </div>
            }
            title={title}
            action={<FormattedMessage id="_.buttons.connect" />}
          />
        ),
        maximized: <Connection title={title} onClose={onClose} />,
      }}
    </Sticky2>
  );
}

function Connection({ title, onClose }: { title: string; onClose: () => void }) {
  const { isPhoneVerified } = useAuth();
  // Held here and passed down, so that the header follows the same connection as the tab. While it
  // loads, a spinner takes the place of the close button.
  const whatsApp = useWhatsApp();
  // isPhoneVerified gives just the starting value. From then on the callbacks of the two tabs
  // switch it, so a later change in useAuth alone doesn't swap the tab.
  const [isVerified, setIsVerified] = useState(isPhoneVerified);
  return (
    <div className="ConnectWhatsAppTeams">
      <header>
        <h2>{title}</h2>
        {whatsApp.isLoading ? <LoadingSpinnerIcon size="medium" /> : <CloseButton onClick={onClose} />}
      </header>
      {isVerified ? (
        <SettingsMenuWhatsAppTab
          whatsApp={whatsApp}
          onPhoneDetached={() => setIsVerified(false)}
          onClose={onClose}
        />
      ) : (
        <SettingsMenuPhoneVerificationTab onVerified={() => setIsVerified(true)} />
      )}
    </div>
  );
}
