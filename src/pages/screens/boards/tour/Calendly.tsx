/*
 * Shows the booking panel with its two buttons and opens the Calendly scheduler. Both buttons go
 * through book, which notes the choice, tracks it and calls openBooking. When useCalendlySession
 * reports a scheduled event, the panel tracks the success and calls onClose, as the close button
 * does.
 */
import { type ReactNode, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useCalendlySession } from '../../../data/integrations/useCalendlySession';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { SessionPicture } from './stickyPictures';
import './Calendly.css';

interface CalendlyProps {
  onClose: () => void;
  extraMaximizedContent?: ReactNode;
}

/** Lets the user book a session, now or for later. */
export function Calendly({ onClose, extraMaximizedContent }: CalendlyProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { isLoading, openBooking } = useCalendlySession({
    onEventScheduled() {
      analytics?.track('schedule_session_succeeded');
      onClose();
    },
  });
  // Tells which button shows the spinner, since both share one isLoading. It starts as 'now', so
  // loading before a click would show on the primary button.
  const [clicked, setClicked] = useState<'later' | 'now'>('now');
  const book = (time: typeof clicked) => {
    setClicked(time);
    // The choice becomes part of the event name, such as schedule_session_schedule_later_tapped.
    // The booking itself opens in the same way for both.
    analytics?.track(`schedule_session_schedule_${time}_tapped`);
    void openBooking();
  };
  return (
    <div className="Calendly">
      {extraMaximizedContent}
      <CloseButton className="Calendly__close" onClick={() => onClose()} />
      <SessionPicture />
      <h2>{formatMessage('_.onboarding.calendly.modalTitle')}</h2>
      <p className="Calendly__text">{formatMessage('_.onboarding.calendly.modalText')}</p>
      <div className="Calendly__buttons">
        <ConfirmDialogButton loading={isLoading && clicked === 'later'} onClick={() => book('later')}>
          {formatMessage('_.onboarding.calendly.scheduleLater')}
        </ConfirmDialogButton>
        <ConfirmDialogButton
          autoFocus
          theme="primary"
          loading={isLoading && clicked === 'now'}
          onClick={() => book('now')}
        >
          {formatMessage('_.onboarding.calendly.doItNow')}
        </ConfirmDialogButton>
      </div>
    </div>
  );
}
