/*
 * Offers three ways to get help: two links to pages of the website and a row that opens the
 * support chat. The links share one configured origin, and the chat and feature request rows also
 * report to analytics.
 */
import { BookOpen, Headset, Lightbulb } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { serviceUrls } from '../../../../model/config/serviceUrls';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useIntercom } from '../../../data/supportChat/useIntercom';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { useSettingsMenu } from '../SettingsMenuContext';

export function SettingsMenuSupportTab() {
  const analytics = useAnalytics();
  const { closeMenu } = useSettingsMenu();
  const { show } = useIntercom();
  // The paths below add their own slash: the origin followed by `/help` is the help centre link.
  const site = serviceUrls.SETTINGS_WEB_ORIGIN_URL;
  const openChat = () => {
    // Analytics may be absent, in which case the optional calls do nothing and the chat still
    // opens.
    analytics?.track('entered_report_a_bug');
    analytics?.track('intercom_tapped', { extra_str1: 'menu_support' });
    // The menu is closed before the chat is shown, so the chat isn't opened while the menu is
    // still meant to be up.
    closeMenu();
    show();
  };
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem icon={<BookOpen aria-hidden />} href={`${site}/help`}>
        <FormattedMessage id="SettingsMenuSupportTab.button.helpCenter" />
      </CardMenuSectionItem>
      <CardMenuSectionItem icon={<Headset aria-hidden />} onClick={openChat}>
        <FormattedMessage id="_.buttons.contact-support" />
      </CardMenuSectionItem>
      <CardMenuSectionItem
        icon={<Lightbulb aria-hidden />}
        href={`${site}/feature-requests`}
        onClick={() => analytics?.track('entered_feature_request')}
      >
        <FormattedMessage id="SettingsMenuSupportTab.button.suggestAFeature" />
      </CardMenuSectionItem>
    </CardMenuSectionItemGroup>
  );
}
