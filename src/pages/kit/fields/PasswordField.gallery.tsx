/*
 * Shows the states of the password field, with `Example` keeping what is typed.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { PasswordField, type PasswordFieldProps } from './PasswordField';

function Example({ value: initialValue = '', ...props }: PasswordFieldProps) {
  const [value, setValue] = useState(initialValue);
  // The spread props can replace the default placeholder, but not the local `value` and
  // `onChange`.
  return <PasswordField placeholder="Password" {...props} value={value} onChange={setValue} />;
}

export default {
  title: 'PasswordField',
  examples: {
    empty: () => <Example />,
    hidden: () => <Example value="kiln at cone 6" />,
    // Because this prop is set, the button can't hide the text.
    visible: () => <Example value="kiln at cone 6" isPasswordVisible />,
    login: () => <Example value="kiln at cone 6" theme="login" />,
    disabled: () => <Example value="kiln at cone 6" disabled />,
  },
} satisfies GallerySection;
