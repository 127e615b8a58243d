/*
 * Defines the sample states of the text field for the gallery: empty, filled, with an icon, wrong,
 * disabled and in several themes. Each sample goes through a small stateful wrapper, so typing
 * changes the text although the field is controlled.
 */
import { Search } from 'lucide-react';
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { TextField, type TextFieldProps } from './TextField';

/**
 * `value` is only the starting text. After that the state owns it, and because `value` and
 * `onChange` come after the spread, they win over the props.
 */
function Example({ value: initialValue = '', ...props }: TextFieldProps) {
  const [value, setValue] = useState(initialValue);
  return (
    <TextField aria-label={props.placeholder ?? 'Example'} {...props} value={value} onChange={setValue} />
  );
}

export default {
  title: 'TextField',
  examples: {
    empty: () => <Example placeholder="Name of the board" />,
    filled: () => <Example value="Spring collection" />,
    'with an icon': () => (
      <Example placeholder="Search" startElement={<Search className="u-small-icon" />} theme="headerSearch" />
    ),
    error: () => <Example value="nora@kiln" mode="error" errorText="Invalid email" />,
    disabled: () => <Example value="nora@kiln.example" disabled />,
    crowded: () => <Example value="3.18.2027" theme="crowded" />,
    login: () => <Example placeholder="Email" theme="login" />,
    'login, error': () => <Example value="nora@kiln" theme="login" mode="error" errorText="Invalid email" />,
    flat: () => <Example value="Spring collection" theme="flat" />,
    'flat and big': () => <Example value="Spring collection" theme="flatBig" />,
  },
} satisfies GallerySection;
