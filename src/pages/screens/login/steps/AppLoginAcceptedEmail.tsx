import { Check } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { TextField } from '../../../kit/fields/TextField';

interface AppLoginAcceptedEmailProps {
  email: string;
  /** Whether an account exists for the email address. */
  isKnown?: boolean | undefined;
}

/** Shows the email address from the previous step. Password managers read it as the user name. */
export function AppLoginAcceptedEmail({ email, isKnown = false }: AppLoginAcceptedEmailProps) {
  const { formatMessage } = useI18n();
  return (
    <TextField
      type="email"
      name="email"
      autoComplete="username"
      theme="login"
      aria-label={formatMessage('_.customFields.field.EMAIL.title')}
      value={email}
      disabled
      endElement={isKnown && <Check aria-hidden />}
      privateInSessionReplay
    />
  );
}
