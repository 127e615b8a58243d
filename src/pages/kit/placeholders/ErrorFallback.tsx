import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import './ErrorFallback.css';

/** An error message shown in place of content that could not be loaded or rendered. */
export function ErrorFallback({ children }: { children?: ReactNode }) {
  return (
    <p role="alert" className="ErrorFallback">
      {children ?? <FormattedMessage id="_.errors.unknown.please-try-again" />}
    </p>
  );
}
