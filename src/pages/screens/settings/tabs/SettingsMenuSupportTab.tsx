import { BookOpen, Headset, Lightbulb } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { serviceUrls } from '../../../../model/config/serviceUrls';
import { getContactFormUrl } from '../../../../model/utils/getContactFormUrl';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuth } from '../../../auth/useAuth';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';

export function SettingsMenuSupportTab() {
  const analytics = useAnalytics();
  const { userDetails } = useAuth();
  const site = serviceUrls.SETTINGS_WEB_ORIGIN_URL;
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem icon={<BookOpen aria-hidden />} href={`${site}/help`}>
        <FormattedMessage id="SettingsMenuSupportTab.button.helpCenter" />
      </CardMenuSectionItem>
      <CardMenuSectionItem
        icon={<Headset aria-hidden />}
        href={getContactFormUrl(userDetails?.name ?? '', userDetails?.email ?? '')}
        onClick={() => analytics?.track('entered_report_a_bug')}
      >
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
