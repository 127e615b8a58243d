import { SettingsMenuPhoneVerificationTab } from '../../../widgets/integrations/SettingsMenuPhoneVerificationTab';
import { SettingsMenuWhatsAppTab } from '../../../widgets/integrations/SettingsMenuWhatsAppTab';
import { useWhatsApp } from '../../../widgets/integrations/useWhatsApp';
import { useSettingsMenu } from '../SettingsMenuContext';

export function PhoneVerificationTab() {
  const { replaceTab } = useSettingsMenu();
  return <SettingsMenuPhoneVerificationTab onVerified={() => replaceTab('WHATSAPP')} />;
}

export function WhatsAppTab() {
  const { replaceTab, closeMenu } = useSettingsMenu();
  return (
    <SettingsMenuWhatsAppTab
      whatsApp={useWhatsApp()}
      onPhoneDetached={() => replaceTab('PHONE_VERIFICATION')}
      onClose={closeMenu}
    />
  );
}
