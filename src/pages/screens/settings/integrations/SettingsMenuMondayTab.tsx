/*
 * Shows the steps for adding the monday.com application, with a link to install it and a button to
 * continue. The button doesn't connect anything itself. It goes back and raises the shared flag,
 * and the tab that pushed this one sees the flag and starts to connect or import.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { getMondayInstallUrl } from '../../../../model/utils/getExternalProviderOAuthUrl';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useMondayToggle } from './MondayToggleContext';

/** Explains how to connect monday.com, where the application must be added to the account first. */
export function SettingsMenuMondayTab() {
  const { goBack } = useSettingsMenu();
  const { setToggleOn } = useMondayToggle();
  const finish = () => {
    goBack();
    setToggleOn();
  };
  // The install link opens in a new browser tab, so these steps and the continue button are still
  // there when the user returns.
  return (
    <div className="SettingsMenu__text">
      <p>
        <FormattedMessage id="SettingsMenuMondayTab.text1" />
      </p>
      <section>
        <b>
          <FormattedMessage id="SettingsMenuMondayTab.header2" />
        </b>
        <p>
          <FormattedMessage id="SettingsMenuMondayTab.text2" />
        </p>
        <a href={getMondayInstallUrl()} target="_blank" rel="noopener noreferrer">
          <FormattedMessage id="SettingsMenuMondayTab.install" />
        </a>
      </section>
      <section>
        <b>
          <FormattedMessage id="SettingsMenuMondayTab.header3" />
        </b>
        <p>
          <FormattedMessage id="SettingsMenuMondayTab.text3" />
        </p>
      </section>
      <ButtonBlock theme="primary" onClick={finish}>
        <FormattedMessage id="_.buttons.continue" />
      </ButtonBlock>
    </div>
  );
}
