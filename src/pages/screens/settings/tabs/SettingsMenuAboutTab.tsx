/*
 * Renders the text about the application, the signature and the running version, where the wording
 * of the version line depends on the installer.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { PlatformInstaller } from '../../../../model/enums/PlatformInstaller';
import { getAppVersion } from '../../../../model/getAppVersion';
import { usePlatform } from '../../../../model/usePlatform';
import { SettingsMenuSignature } from './SettingsMenuSignature';

export function SettingsMenuAboutTab() {
  // `MAC_STORE` selects the message that ends in `.MAS`, and any other installer gets the plain
  // one. Both messages receive the same `version` value, so both can place it in their text.
  const isFromStore = usePlatform().installer === PlatformInstaller.MAC_STORE;
  return (
    <div className="SettingsMenu__text">
      <b>
        <FormattedMessage id="SettingsMenuAboutTab.title" />
      </b>
      <FormattedMessage
        id="SettingsMenuAboutTab.content"
        values={{
          p: (text) => <p>{text}</p>,
          pb: (text) => (
            <p>
              <b>{text}</b>
            </p>
          ),
        }}
      />
      <SettingsMenuSignature />
      <small>
        <FormattedMessage
          id={isFromStore ? 'SettingsMenuAboutTab.version.MAS' : 'SettingsMenuAboutTab.version'}
          values={{ version: getAppVersion() }}
        />
      </small>
    </div>
  );
}
