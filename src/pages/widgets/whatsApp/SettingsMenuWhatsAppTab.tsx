/*
 * Renders the switches, the language choice and the phone number for WhatsApp messages. No setting
 * is copied into local state: the controls show the values of the `whatsApp` object and call its
 * methods, so a change becomes visible when the parent passes new values. Personal and workspace
 * messages are switched and updated separately, while the one language choice is written to
 * whichever of them is on. The phone's state comes from `useAuthPhoneVerification`, and the parent
 * is told when no phone is verified. Errors from both sources share one alert.
 */
import { useEffect } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { isServiceLocal } from '../../../model/config/getServiceOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { AuthPageNetworkErrorStatus } from '../../auth/AuthPageNetworkErrorStatus';
import { useAuth } from '../../auth/useAuth';
import { useAuthPhoneVerification } from '../../auth/useAuthPhoneVerification';
import { WHATSAPP_LANGUAGES } from '../../auth/useAuthWhatsApp';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { useOpenWorkspaceCreation } from '../../data/workspaces/workspaceDialogs';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionTitle } from '../../kit/menus/cardMenu/CardMenuSectionTitle';
import { Select } from '../../kit/selects/Select';
import { Switch } from '../../kit/toggles/Switch';
import type { useWhatsApp } from './useWhatsApp';
import './SettingsMenuWhatsAppTab.css';

interface SettingsMenuWhatsAppTabProps {
  /**
   * Comes from the parent and must not be obtained by calling `useWhatsApp` here too. Each call
   * runs its own effect, so a disconnection would be reported twice.
   */
  whatsApp: ReturnType<typeof useWhatsApp>;
  /** Called whenever the user has no verified phone number. */
  onPhoneDetached: () => void;
  /** Closes whatever shows this tab, before another dialog opens. */
  onClose: () => void;
}

/** Which WhatsApp messages the user receives about personal lists and about workspaces. */
export function SettingsMenuWhatsAppTab({
  whatsApp,
  onPhoneDetached,
  onClose,
}: SettingsMenuWhatsAppTabProps) {
  const { formatMessage } = useI18n();
  const { userDetails } = useAuth();
  const phone = useAuthPhoneVerification();
  const hasWorkspaces = useSyncSpaces().size > 0;
  const openCreation = useOpenWorkspaceCreation();
  const handleDetached = useStableCallback(onPhoneDetached);
  const { isPhoneVerified } = phone;
  // Runs on mount too, so the parent also learns of a missing number when the tab opens without
  // one.
  useEffect(() => {
    if (!isPhoneVerified) handleDetached();
  }, [isPhoneVerified, handleDetached]);

  const createWorkspace = () => {
    onClose();
    openCreation({ source: 'whatsapp' });
  };
  // The phone's error takes precedence if both have failed. If neither has, `find` returns
  // undefined and the alert is not rendered.
  const error = [phone.stepError, whatsApp.errorStatus].find(
    (status) => status !== AuthPageNetworkErrorStatus.NONE,
  );
  // Builds a row whose title is both the visible text and the label of the switch. The result of
  // `onChange` is ignored, because the alert reads failures from `errorStatus`.
  const renderSwitch = (title: MessageId, checked: boolean, onChange: (isOn: boolean) => unknown) => (
    <CardMenuSectionItem
      isLabel
      accessory={
        <Switch
          label={formatMessage(title)}
          checked={checked}
          // A second change while the first is being saved would be lost.
          onChange={(isOn) => !whatsApp.isLoading && void onChange(isOn)}
        />
      }
    >
      {formatMessage(title)}
    </CardMenuSectionItem>
  );
  const languageLabel = formatMessage('SettingsMenuWhatsAppTab.message-language');
  // Writes the language to each group of messages that is on, together with that group's current
  // flags. The updates run one after the other, so the second is not sent if the first rejects.
  // With only workspace messages on, the first is skipped.
  const changeLanguage = async (language: string) => {
    if (whatsApp.isWhatsAppEnabled) {
      await whatsApp.updateWhatsApp({ isReminders: whatsApp.isWhatsAppRemindersEnabled, language });
    }
    if (whatsApp.isWhatsAppWorkspaceEnabled) {
      await whatsApp.updateWhatsAppWorkspace({ ...readWorkspaceFlags(whatsApp), language });
    }
  };
  return (
    <>
      {isServiceLocal() && (
        <p className="SettingsMenuWhatsAppTab__hint">{formatMessage('SettingsMenuWhatsAppTab.sample')}</p>
      )}
      {error !== undefined && (
        <p className="SettingsMenuWhatsAppTab__error" role="alert">
          <FormattedMessage
            id={
              error === AuthPageNetworkErrorStatus.NETWORK_UNAVAILABLE
                ? 'SettingsMenuPhoneVerificationTab.error.message.network-unavailable'
                : '_.errors.unknown.please-try-again'
            }
          />
        </p>
      )}
      <CardMenuSectionItemGroup>
        {renderSwitch('SettingsMenuZapierTab.for-personal', whatsApp.isWhatsAppEnabled, (isOn) =>
          isOn ? whatsApp.enableWhatsApp() : whatsApp.disableWhatsApp(),
        )}
        {whatsApp.isWhatsAppEnabled &&
          renderSwitch(
            'SettingsMenuWhatsAppTab.reminders',
            whatsApp.isWhatsAppRemindersEnabled,
            (isReminders) => whatsApp.updateWhatsApp({ isReminders }),
          )}
      </CardMenuSectionItemGroup>
      {hasWorkspaces ? (
        <CardMenuSectionItemGroup>
          {renderSwitch(
            'SettingsMenuZapierTab.for-workspaces',
            whatsApp.isWhatsAppWorkspaceEnabled,
            (isOn) => (isOn ? whatsApp.enableWhatsAppWorkspace() : whatsApp.disableWhatsAppWorkspace()),
          )}
          {whatsApp.isWhatsAppWorkspaceEnabled &&
            WORKSPACE_FLAGS.map(({ name, title }) => (
              <div key={name}>
                {renderSwitch(title, readWorkspaceFlags(whatsApp)[name], (isOn) =>
                  whatsApp.updateWhatsAppWorkspace({ ...readWorkspaceFlags(whatsApp), [name]: isOn }),
                )}
              </div>
            ))}
        </CardMenuSectionItemGroup>
      ) : (
        <CardMenuSectionItem onClick={createWorkspace}>
          <FormattedMessage id="SettingsMenuSettingsTab.button.create-space" />
        </CardMenuSectionItem>
      )}
      {(whatsApp.isWhatsAppEnabled || whatsApp.isWhatsAppWorkspaceEnabled) && (
        <CardMenuSectionItem
          accessory={
            <Select
              aria-label={languageLabel}
              options={WHATSAPP_LANGUAGES.map((value) => ({ value, label: getLanguageName(value) }))}
              value={whatsApp.language ?? 'en'}
              onChange={(language) => void changeLanguage(language)}
            />
          }
        >
          {languageLabel}
        </CardMenuSectionItem>
      )}
      <CardMenuSectionTitle>{formatMessage('_.placeholders.phoneNumber')}</CardMenuSectionTitle>
      <CardMenuSectionItem
        accessory={
          <ButtonInlineText theme="action" onClick={() => void phone.detachPhone()}>
            <FormattedMessage id="SettingsMenuWhatsAppTab.remove-number" />
          </ButtonInlineText>
        }
      >
        <bdi data-private="lipsum">{userDetails?.verifiedPhoneNumber}</bdi>
      </CardMenuSectionItem>
      <CardMenuSectionItem href={`${serviceUrls.SETTINGS_WEB_ORIGIN_URL}/help/whatsapp`}>
        <FormattedMessage id="SettingsMenuWhatsAppTab.howItWorks" />
      </CardMenuSectionItem>
      <p className="SettingsMenuWhatsAppTab__hint">
        <FormattedMessage
          id="SettingsMenuWhatsAppTab.send-us-message"
          values={{
            // Wraps the part of the translated text that is marked as `a`, so translators can
            // place the link anywhere in the sentence.
            a: (text) => (
              <a href={`${getOutsideOrigin('whatsapp')}/velmo`} target="_blank" rel="noopener noreferrer">
                {text}
              </a>
            ),
          }}
        />
      </p>
    </>
  );
}

/**
 * The workspace switches in the order they are shown. Each `name` must be a key of the object from
 * `readWorkspaceFlags`, since it selects the flag to show and to override. `as const` keeps the
 * names as literal types, so a wrong one fails the type check.
 */
const WORKSPACE_FLAGS = [
  { name: 'isReminders', title: 'SettingsMenuWhatsAppTab.reminders' },
  { name: 'isUserUpdates', title: 'SettingsMenuWhatsAppTab.userUpdates' },
  { name: 'isBoardUpdates', title: 'SettingsMenuWhatsAppTab.boardUpdates' },
] as const;

/**
 * Maps the hook's property names to those that `updateWhatsAppWorkspace` takes. Callers spread all
 * three flags and then override one or add the language. With only reminders on, switching on
 * board updates sends `isReminders: true`, `isUserUpdates: false` and `isBoardUpdates: true`.
 */
function readWorkspaceFlags(whatsApp: SettingsMenuWhatsAppTabProps['whatsApp']) {
  return {
    isReminders: whatsApp.isWhatsAppWorkspaceRemindersEnabled,
    isUserUpdates: whatsApp.isWhatsAppWorkspaceUserUpdatesEnabled,
    isBoardUpdates: whatsApp.isWhatsAppWorkspaceBoardUpdatesEnabled,
  };
}

/** Returns the language's name in that language. */
function getLanguageName(code: string): string {
  // `Intl` throws a RangeError for a tag with an underscore, so "pt_BR", for example, must become
  // "pt-BR".
  const tag = code.replace('_', '-');
  // The tag is both the language to name and the language to name it in: "de" gives "Deutsch". The
  // code itself is the label if there is no name.
  return new Intl.DisplayNames(tag, { type: 'language' }).of(tag) ?? code;
}
