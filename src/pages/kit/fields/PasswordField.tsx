import { Eye, EyeOff } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../buttons/BareButton';
import { preventDefault } from '../utils/preventDefault';
import { TextField, type TextFieldHandle, type TextFieldProps } from './TextField';
import './PasswordField.css';

export interface PasswordFieldProps
  extends Pick<
    TextFieldProps,
    | 'autoComplete'
    | 'autoFocus'
    | 'disabled'
    | 'errorText'
    | 'hintText'
    | 'maxLength'
    | 'minLength'
    | 'mode'
    | 'name'
    | 'onBlur'
    | 'onChange'
    | 'onFocus'
    | 'placeholder'
    | 'readOnly'
    | 'theme'
    | 'value'
  > {
  /** If set, overrides the state of the field's show/hide button. */
  isPasswordVisible?: boolean | undefined;
  /**
   * Whether the submitted password was refused. The field then gets the focus with its text selected, because nobody
   * sees that a new password is appended to hidden characters.
   */
  isRejected?: boolean | undefined;
}

export function PasswordField({ isPasswordVisible, isRejected = false, ...fieldProps }: PasswordFieldProps) {
  const { formatMessage } = useI18n();
  const [isShown, setIsShown] = useState(false);
  const field = useRef<TextFieldHandle>(null);
  useEffect(() => {
    if (isRejected) field.current?.select();
  }, [isRejected]);
  const isVisible = isPasswordVisible ?? isShown;
  const label = formatMessage(isVisible ? '_.hide' : '_.show');
  const Icon = isVisible ? Eye : EyeOff;
  return (
    <TextField
      {...fieldProps}
      ref={field}
      aria-label={fieldProps.placeholder}
      type={isVisible ? 'text' : 'password'}
      privateInSessionReplay
      endElement={
        <BareButton
          className="PasswordField__iconButton"
          title={label}
          aria-label={label}
          disabled={fieldProps.disabled}
          // Keeps the focus and the caret in the field, so the user can go on typing or press Enter.
          onMouseDown={preventDefault}
          onClick={() => setIsShown(!isShown)}
        >
          <Icon />
        </BareButton>
      }
    />
  );
}
