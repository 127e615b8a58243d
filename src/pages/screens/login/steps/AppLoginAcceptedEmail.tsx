import { Check } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { TextField } from '../../../kit/fields/TextField';

interface AppLoginAcceptedEmailProps {
  email: string;
  /** The address has an account. */
  isKnown?: boolean | undefined;
}

/** The address of the step before; password managers take it as the account's name. */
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
