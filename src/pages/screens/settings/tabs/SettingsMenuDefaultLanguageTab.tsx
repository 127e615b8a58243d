/*
 * Offers the supported languages as a single choice and applies a pick in two places: the user
 * settings and the locale of the running interface. The selected option follows the current
 * locale, not the stored setting.
 */
import { useI18nLocale } from '../../../../i18n/locale/useI18nLocale';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { SUPPORTED_LANGUAGE_CODES } from '../../../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { useAuthUpdateUserSettings } from '../../../auth/useAuthUpdateUserSettings';
import { SettingsMenuChoice } from '../SettingsMenuChoice';

/** Lists each language under its native name. */
export function SettingsMenuDefaultLanguageTab() {
  const { formatMessage } = useI18n();
  const { localeData, changeLanguage, isChangeLanguageRunning } = useI18nLocale();
  const { updateUserSettings } = useAuthUpdateUserSettings();
  return (
    <SettingsMenuChoice
      options={SUPPORTED_LANGUAGE_CODES.map((code) => ({
        value: code,
        label: formatMessage(`_.language-code-iso-639-1.${code}` satisfies MessageId),
      }))}
      value={localeData.locale}
      isLoading={isChangeLanguageRunning}
      onChange={(language) => {
        // Both calls start in the same handler, so the locale switch doesn't wait for the settings
        // update.
        updateUserSettings({ language });
        void changeLanguage(language);
      }}
    />
  );
}
