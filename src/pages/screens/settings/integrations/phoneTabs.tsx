/*
 * Binds the two phone widgets to the settings menu. They hand over to each other with replaceTab:
 * verifying the phone leads to WhatsApp, and detaching it leads back to verification.
 */
import { SettingsMenuPhoneVerificationTab } from '../../../widgets/whatsApp/SettingsMenuPhoneVerificationTab';
import { SettingsMenuWhatsAppTab } from '../../../widgets/whatsApp/SettingsMenuWhatsAppTab';
import { useWhatsApp } from '../../../widgets/whatsApp/useWhatsApp';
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
