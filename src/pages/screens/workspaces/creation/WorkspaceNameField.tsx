import { WORKSPACE_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import { TextField } from '../../../kit/fields/TextField';

interface WorkspaceNameFieldProps {
  label: string;
  value: string;
  /** Set during the request. A disabled field would lose the focus, which it needs again after a failure. */
  readOnly: boolean;
  onChange: (name: string) => void;
}

export function WorkspaceNameField({ label, ...fieldProps }: WorkspaceNameFieldProps) {
  return (
    <TextField
      {...fieldProps}
      autoFocus
      theme="login"
      maxLength={WORKSPACE_NAME_MAX_LENGTH}
      placeholder={label}
      aria-label={label}
      privateInSessionReplay
    />
  );
}
