import { useState } from 'react';
import { logError } from '../../../../base/logError';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../toasts/errorNotification';
import { useMiniToastNotifications } from '../../toasts/MiniToastNotificationsContext';
import { CopyButton, type CopyButtonProps } from './CopyButton';
import { useCopyLink } from './useCopyLink';

interface CopyButtonAsyncProps extends Omit<CopyButtonProps, 'link'> {
  /** Called on the first click. The link is cached once the request succeeds. */
  fetchLink: () => Promise<string>;
  /** Called on every click. */
  onClick?: (() => void) | undefined;
  /** Called whenever the link has been copied. */
  onCopied?: (() => void) | undefined;
}

/** Copies a link that must first be requested from the service. */
export function CopyButtonAsync({ fetchLink, onClick, onCopied, icon, ...rest }: CopyButtonAsyncProps) {
  const copyLink = useCopyLink();
  const toasts = useMiniToastNotifications();
  const [isLoading, setIsLoading] = useState(false);
  const [link, setLink] = useState('');

  const copy = async (target: string) => {
    if (await copyLink(target)) onCopied?.();
  };

  const fetchAndCopy = async () => {
    setIsLoading(true);
    try {
      const fetched = await fetchLink();
      setLink(fetched);
      await copy(fetched);
    } catch (error) {
      // The next click retries the request.
      logError(error, 'CopyButtonAsync');
      toasts.set(errorNotification());
    } finally {
      setIsLoading(false);
    }
  };

  const handleClick = () => {
    onClick?.();
    if (isLoading) return;
    if (link) copy(link);
    else fetchAndCopy();
  };

  return (
    <CopyButton
      {...rest}
      link={link}
      icon={isLoading && icon !== false ? <LoadingSpinnerIcon /> : icon}
      onClick={handleClick}
    />
  );
}
