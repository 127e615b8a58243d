import type { ReactNode } from 'react';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import { LoadErrorMessage } from './LoadErrorMessage';
import { useRetryOnline } from './useRetryOnline';

interface LoadFailureProps {
  onRetry: () => void;
  /** Defaults to `LoadErrorMessage`. */
  children?: ReactNode;
}

/** Takes the place of a list that could not be loaded, and loads it again as soon as the user is back online. */
export function LoadFailure({ onRetry, children = <LoadErrorMessage /> }: LoadFailureProps) {
  useRetryOnline(onRetry);
  return (
    <ListMessage role="alert" onRetry={onRetry}>
      {children}
    </ListMessage>
  );
}
