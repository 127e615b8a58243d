import { X } from 'lucide-react';
import { type SyntheticEvent, useContext } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { SmartCardData } from '../../data/notifications/smartCardRequests';
import { useDismissedSmartCards } from '../../data/settings/userSettingsKeys';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { IconButton } from '../../kit/buttons/IconButton';
import { ServiceOriginsContext } from '../../kit/hooks/ServiceOriginsContext';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { usePushDeepLink } from '../../navigation/deepLinks/usePushDeepLink';
import './SmartCard.css';

interface SmartCardProps {
  data: SmartCardData;
  onDismiss: () => void;
  /** Closes the popover before a link within the application is followed. */
  onClose: () => void;
}

function markAsBroken({ currentTarget }: SyntheticEvent<HTMLImageElement>): void {
  currentTarget.dataset.error = '';
}

/** A piece of news or a tip with one action. Once dismissed, it is never shown again on any device. */
export function SmartCard({ data, onDismiss, onClose }: SmartCardProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const pushDeepLink = usePushDeepLink();
  const { web } = useContext(ServiceOriginsContext);
  const [dismissed, setDismissed] = useDismissedSmartCards();

  const follow = () => {
    const link = data.action_link;
    analytics?.track('smart_card_tapped', { extra_str1: data.card_id });
    if (link.startsWith(`${web}/ul?action=`)) {
      onClose();
      // The popover returns the focus first, so that it doesn't take it from what the link opens.
      setTimeout(() => pushDeepLink(new Map(new URL(link).searchParams)));
    } else if (/^https?:\/\//i.test(link)) {
      window.open(link, '_blank', 'noopener');
    }
  };
  const dismiss = () => {
    analytics?.track('smart_card_dismissed', { extra_str1: data.card_id });
    ignoreDoubleClick();
    onDismiss();
    setDismissed([...dismissed, data.card_id]);
  };

  return (
    <article className="SmartCard">
      {data.image_url && (
        // biome-ignore lint/a11y/noStaticElementInteractions: the button below does the same
        // biome-ignore lint/a11y/useKeyWithClickEvents: as above
        <img
          className="SmartCard__picture"
          src={data.image_url}
          alt=""
          onClick={follow}
          onError={markAsBroken}
        />
      )}
      <div className="SmartCard__row">
        {data.avatar_image_url && (
          <img className="SmartCard__avatar" src={data.avatar_image_url} alt="" onError={markAsBroken} />
        )}
        <div className="SmartCard__text" dir="auto">
          <h3>{data.title}</h3>
          <p>{data.subtitle}</p>
        </div>
        <ButtonRounded theme="float" size="small" onClick={follow}>
          {data.action_text}
        </ButtonRounded>
      </div>
      <div className="SmartCard__dismiss">
        <IconButton size="small" aria-label={formatMessage('_.buttons.dismiss')} onClick={dismiss}>
          <X aria-hidden />
        </IconButton>
      </div>
    </article>
  );
}
