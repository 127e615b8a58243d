/*
 * Replaces children that fail to render with a fallback, which queues an error toast with the same
 * message once it is mounted. As long as the children render, no toast is set. The fallback needs
 * a toast provider above it, because its hook throws without one.
 */
import { type ReactNode, useEffect } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useLatest } from '../hooks/useLatest';
import { ErrorBoundary } from '../placeholders/ErrorBoundary';
import { ErrorFallback } from '../placeholders/ErrorFallback';
import { errorNotification } from './errorNotification';
import { useMiniToastNotifications } from './MiniToastNotificationsContext';

interface ErrorBoundaryNotificationProps {
  message?: ReactNode;
  children?: ReactNode;
}

/** An `ErrorBoundary` that also shows a toast, for parts so small that their failure could go unnoticed. */
export function ErrorBoundaryNotification({
  message = <FormattedMessage id="_.errors.unknown.error-occoured" />,
  children,
}: ErrorBoundaryNotificationProps) {
  return <ErrorBoundary fallback={<Failure message={message} />}>{children}</ErrorBoundary>;
}

function Failure({ message }: { message: ReactNode }) {
  const toasts = useMiniToastNotifications();
  const latestMessage = useLatest(message);
  // As a dependency, `message` would set the toast again whenever a render passes a new element,
  // as the default value does.
  useEffect(() => toasts.set(errorNotification(latestMessage.current)), [toasts, latestMessage]);
  return <ErrorFallback>{message}</ErrorFallback>;
}
