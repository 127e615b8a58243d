import { type ReactNode, useContext, useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { usePing } from '../../kit/hooks/usePing';
import { Delayed } from '../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { FileRetryContext } from './FileRetry';

interface FileStatusProps {
  hasFailed: boolean;
  /** Shown instead of an error message if the service responds, but the file has failed. */
  children?: ReactNode;
}

/** The placeholder for a file that is still loading or failed to load. */
export function FileStatus(props: FileStatusProps) {
  return (
    <Delayed ms={200}>
      <Status {...props} />
    </Delayed>
  );
}

/** A request can stay without a response for minutes while the service is unreachable, so the service is pinged. */
function Status({ hasFailed, children }: FileStatusProps) {
  const retry = useContext(FileRetryContext);
  const [wasOffline, setWasOffline] = useState(false);
  const [isBroken, setIsBroken] = useState(false);
  const isResponding = usePing(isBroken);
  if (isResponding === false && !wasOffline) setWasOffline(true);
  // The service responds, but not with this file. Further pings would tell nothing new.
  if (isResponding && hasFailed && !wasOffline && !isBroken) setIsBroken(true);
  const shouldRetry = isResponding && hasFailed && wasOffline;
  useEffect(() => {
    if (shouldRetry) retry();
  }, [shouldRetry, retry]);

  if (isResponding !== false && !isBroken) return <LoadingSpinnerIcon size="medium" />;
  if (isBroken && children) return children;
  return (
    <p role="alert">
      <FormattedMessage id={isBroken ? '_.errors.unknown.error-occoured' : '_.errors.offline'} />
    </p>
  );
}
