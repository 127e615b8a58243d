import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import './AppLoginError.css';

interface AppLoginErrorProps {
  id: MessageId | undefined;
  /** Names the action that failed, for steps that offer several. */
  subject?: ReactNode;
}

export function AppLoginError({ id, subject }: AppLoginErrorProps) {
  if (!id) return null;
  return (
    <p className="AppLoginError" role="alert">
      {subject && <>{subject}: </>}
      <FormattedMessage id={id} values={{ newLine: <br /> }} />
    </p>
  );
}
