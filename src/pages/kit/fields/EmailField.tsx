import { useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { isValidEmail } from './isValidEmail';
import { TextField, type TextFieldProps } from './TextField';
import { unwrapEmail } from './unwrapEmail';

interface EmailFieldProps extends Omit<TextFieldProps, 'type' | 'value' | 'onKeyDown'> {
  value: string;
  onChange: (email: string) => void;
}

/**
 * A field for one email address. While the submit button of its form is disabled, browsers ignore Enter, so the field
 * itself says why an invalid address goes no further.
 */
export function EmailField({ value, onChange, mode, errorText, ...fieldProps }: EmailFieldProps) {
  const [isRefused, setIsRefused] = useState(false);
  return (
    <TextField
      {...fieldProps}
      type="email"
      value={value}
      mode={isRefused ? 'error' : mode}
      errorText={isRefused ? <FormattedMessage id="_.errors.invalid-email" /> : errorText}
      onKeyDown={({ key }) => {
        if (key === 'Enter') setIsRefused(value !== '' && !isValidEmail(value));
      }}
      onChange={(email) => {
        setIsRefused(false);
        onChange(unwrapEmail(email));
      }}
    />
  );
}
