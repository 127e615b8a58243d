import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonRounded } from '../buttons/ButtonRounded';
import './ListMessage.css';

interface ListMessageProps {
  /** Use `alert` for an error. */
  role?: 'status' | 'alert' | undefined;
  illustration?: ReactNode;
  /** Adds a button for trying again. */
  onRetry?: (() => void) | undefined;
  children: ReactNode;
}

/** Takes the place of a list's items while there are none, whether it is empty, still loading or failed to load. */
export function ListMessage({ role = 'status', illustration, onRetry, children }: ListMessageProps) {
  return (
    <div className="ListMessage">
      {illustration}
      <div role={role}>{children}</div>
      {onRetry && (
        <ButtonRounded theme="secondary" size="small" onClick={onRetry}>
          <FormattedMessage id="_.buttons.retry" />
        </ButtonRounded>
      )}
    </div>
  );
}
