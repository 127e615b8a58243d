/*
 * Renders the introduction with which a user can connect Google or Microsoft, and reports to
 * analytics what the user gets to see. The connection itself is run by the parent, which passes in
 * its progress and its last error. `useHasError` decides from both whether the error is shown, and
 * that result drives the message as well as the tracking.
 */
import { useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CalendarConnectionErrorReason } from '../../../../model/enums/CalendarConnectionErrorReason';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { EmptyStateIllustration } from '../../../kit/placeholders/EmptyStateIllustration';
import { ConnectCalendarButton } from './ConnectCalendarButton';
import { useHasError } from './useHasError';
import './TasksMyDayRouteLogin.css';

/**
 * Fills the status line while there is no error, so that it keeps its height and the layout does
 * not jump when a message appears.
 */
const NBSP = '\u00a0';

interface TasksMyDayRouteLoginProps {
  /**
   * One flag serves both buttons, so both spin and are disabled whichever provider was clicked.
   */
  isConnecting: boolean;
  connectWithGoogle: () => void;
  connectWithMicrosoft: () => void;
  connectionError: CalendarConnectionErrorReason;
}

/** Introduces the calendars to a user who has not connected one. */
export function TasksMyDayRouteLogin({
  isConnecting,
  connectWithGoogle,
  connectWithMicrosoft,
  connectionError,
}: TasksMyDayRouteLoginProps) {
  const analytics = useAnalytics();
  const hasError = useHasError(isConnecting, connectionError);
  // Judges the state at the time of the first effect. A screen that opens while connecting, or
  // with an error already showing, is not counted as an introduction.
  const trackFirstDisplay = useStableCallback(() => {
    if (!isConnecting && !hasError) analytics?.track('calendar_introduction_screen_displayed');
  });
  useEffect(() => trackFirstDisplay(), [trackFirstDisplay]);
  // Runs again when `hasError` turns from false to true. A retry after blocked popups hides the
  // error while connecting, so a second failure is tracked too.
  useEffect(() => {
    if (hasError) analytics?.track('permission_denied', { extra_str1: 'calendar' });
  }, [analytics, hasError]);

  return (
    <div className="TasksMyDayRouteLogin">
      <EmptyStateIllustration />
      <h3>
        <FormattedMessage id="TasksMyDayRouteLogin.title" />
      </h3>
      <p>
        <FormattedMessage id="TasksMyDayRouteLogin.info" />
      </p>
      <ConnectCalendarButton
        provider="google"
        isConnecting={isConnecting}
        disabled={isConnecting}
        onClick={connectWithGoogle}
      />
      <ConnectCalendarButton
        provider="microsoft"
        isConnecting={isConnecting}
        disabled={isConnecting}
        onClick={connectWithMicrosoft}
      />
      <p className="TasksMyDayRouteLogin__error" role="status">
        {hasError ? (
          <FormattedMessage
            id={
              connectionError === CalendarConnectionErrorReason.INSUFFICIENT_PERMISSIONS
                ? 'TasksMyDayRouteLogin.google.error.INSUFFICIENT_PERMISSIONS'
                : '_.text.unblockPopups'
            }
          />
        ) : (
          NBSP
        )}
      </p>
    </div>
  );
}
