/*
 * Lists the services to connect with, in two kinds of rows. WhatsApp, Zapier and Zoom have tabs of
 * their own, so their rows push a tab and the menu stays open. Slack, Gmail and ChatGPT are opened
 * outside the menu, so their rows close it first.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuth } from '../../../auth/useAuth';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { openNewWindowUrl } from '../../../kit/utils/openNewWindowUrl';
import { IntegrationIcon } from '../../../widgets/integrations/IntegrationIcon';
import { useIntegrations } from '../../../widgets/integrations/IntegrationsProvider';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useHasOnlyFamilyWorkspaces } from './useHasOnlyFamilyWorkspaces';

/** The other services that the user's account can be connected with. */
export function SettingsMenuIntegrationsTab() {
  const analytics = useAnalytics();
  const { isPhoneVerified } = useAuth();
  const { pushTab, closeMenu } = useSettingsMenu();
  const { chatGPTUrl, openSlack, openGmail } = useIntegrations();
  // The Slack row is hidden only if the user has workspaces and all of them are family ones. A
  // user without a workspace still sees it.
  const isSlackHidden = useHasOnlyFamilyWorkspaces();
  // WhatsApp needs a verified phone number, so an unverified user is sent to the verification tab
  // first. That tab moves on to the WhatsApp tab by itself.
  const openWhatsApp = () => {
    // Only taps by users without a verified phone are tracked, and nothing is tracked if analytics
    // is absent.
    if (!isPhoneVerified) analytics?.track('tapped_connect_to_whatsapp');
    pushTab(isPhoneVerified ? 'WHATSAPP' : 'PHONE_VERIFICATION');
  };
  // Returns a click handler instead of acting at once, so it can be called while rendering.
  // ChatGPT is wrapped in a further function for the same reason: its window must open on the
  // click, not during the render.
  const leaveTo = (open: () => void) => () => {
    closeMenu();
    open();
  };
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionNavItem icon={<IntegrationIcon name="whatsapp" />} onClick={openWhatsApp}>
        <FormattedMessage id="SettingsMenuIntegrationsTab.nav.whatsapp" />
      </CardMenuSectionNavItem>
      <CardMenuSectionNavItem icon={<IntegrationIcon name="zapier" />} onClick={() => pushTab('ZAPIER')}>
        <FormattedMessage id="SettingsMenuIntegrationsTab.nav.zapier" />
      </CardMenuSectionNavItem>
      <CardMenuSectionNavItem icon={<IntegrationIcon name="zoom" />} onClick={() => pushTab('ZOOM')}>
        <FormattedMessage id="SettingsMenuIntegrationsTab.nav.zoom" />
      </CardMenuSectionNavItem>
      {!isSlackHidden && (
        <CardMenuSectionItem icon={<IntegrationIcon name="slack" />} onClick={leaveTo(openSlack)}>
          <FormattedMessage id="SettingsMenuIntegrationsTab.nav.slack" />
        </CardMenuSectionItem>
      )}
      <CardMenuSectionItem icon={<IntegrationIcon name="gmail" />} onClick={leaveTo(openGmail)}>
        <FormattedMessage id="SettingsMenuIntegrationsTab.nav.gmail" />
      </CardMenuSectionItem>
      <CardMenuSectionItem
        icon={<IntegrationIcon name="chatgpt" />}
        onClick={leaveTo(() => openNewWindowUrl(chatGPTUrl))}
      >
        <FormattedMessage id="SettingsMenuIntegrationsTab.nav.chatgpt" />
      </CardMenuSectionItem>
    </CardMenuSectionItemGroup>
  );
}
