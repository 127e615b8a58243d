import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import './ErrorFallback.css';

/** Stands in the place of what could not be shown. */
export function ErrorFallback({ children }: { children?: ReactNode }) {
  return (
    <p role="alert" className="ErrorFallback">
      {children ?? <FormattedMessage id="_.errors.unknown.please-try-again" />}
    </p>
  );
}
