/*
 * Renders the notification bar for the running tracker, with the name of its card, a clock and the
 * buttons that pause it or open its window. The `cardId` in `running` ties the parts together: it
 * finds the card, goes into the deep link and tells the hook which tracker to stop. The hook also
 * receives the callback that requests a sync and shows a brief message. The component keeps no
 * state of its own and draws on hooks and contexts instead.
 */
import { Pause } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import type { TimeTracker } from '../../data/timeTracking/timeTrackerRequests';
import { useTrackedCard } from '../../data/timeTracking/useTrackedCard';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { NotificationBarOutlet } from '../../kit/toasts/NotificationBarOutlet';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { usePushDeepLink } from '../../navigation/deepLinks/usePushDeepLink';
import { TimeTrackerClock } from '../../widgets/timeTracking/TimeTrackerClock';
import { useStopTimeTracker } from '../../widgets/timeTracking/useStopTimeTracker';
import './AppHeaderTimeTrackerBanner.css';

interface AppHeaderTimeTrackerBannerProps {
  /**
   * Can't be null, so the parent has to leave the banner out while nothing is tracked.
   */
  running: TimeTracker;
  /** Undefined while the tracker's window is open. */
  openWindow: (() => void) | undefined;
}

/** The bar about the running tracker. The tracker can be stopped even if its card is gone. */
export function AppHeaderTimeTrackerBanner({ running, openWindow }: AppHeaderTimeTrackerBannerProps) {
  const { cardId, startTime } = running;
  const { formatMessage } = useI18n();
  // While `isAvailable` is true, the name is a button that opens the card. Otherwise it is plain
  // text, or left out if there is no name. The clock and the pause button don't depend on this.
  const card = useTrackedCard(cardId);
  const pushDeepLink = usePushDeepLink();
  const toasts = useMiniToastNotifications();
  const { forceSync } = useSyncConnectivityContext();
  // `forceSync` isn't awaited, so the message is set right away, whether or not the synced records
  // have arrived.
  const { stop, isStopping } = useStopTimeTracker(cardId, () => {
    forceSync();
    toasts.set(
      briefNotification(
        'DEFAULT',
        <FormattedMessage id="AppHeaderTimeTrackerBanner.your-work-has-been-added" />,
      ),
    );
  });
  return (
    <NotificationBarOutlet isVisible priority="high">
      <span className="AppHeaderTimeTrackerBanner">
        {card.isAvailable ? (
          <ButtonInlineText
            theme="notification-bar"
            className="AppHeaderTimeTrackerBanner__card"
            onClick={() => pushDeepLink(new Map(Object.entries({ action: 'opencard', cardid: cardId })))}
          >
            <bdi className="u-cut" data-private="lipsum">
              {card.name}
            </bdi>
          </ButtonInlineText>
        ) : (
          card.name && (
            <bdi className="AppHeaderTimeTrackerBanner__card u-cut" data-private="lipsum">
              {card.name}
            </bdi>
          )
        )}
        <TimeTrackerClock size="inline" startTime={startTime} />
        <ButtonInlineText
          theme="notification-bar"
          aria-label={formatMessage('_.timeTracker.stop-tracking')}
          disabled={isStopping}
          accessory={<Pause className="u-small-icon" aria-hidden />}
          onClick={() => {
            // `disabled` follows `isStopping` and so takes effect with a later render. A second
            // click may come sooner, which is why this call precedes `stop`.
            ignoreDoubleClick();
            void stop();
          }}
        >
          {formatMessage('_.buttons.pause')}
        </ButtonInlineText>
        {openWindow && (
          <ButtonInlineText theme="notification-bar" onClick={openWindow}>
            {formatMessage('AppHeaderTimeTrackerBanner.open-in-window')}
          </ButtonInlineText>
        )}
      </span>
    </NotificationBarOutlet>
  );
}
