/*
 * Shows the search field in its states and themes, with `Example` keeping the text so that typing
 * and clearing work.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { SearchField, type SearchFieldProps } from './SearchField';

function Example({ value: initialValue = '', ...props }: Partial<SearchFieldProps>) {
  const [value, setValue] = useState(initialValue);
  // `value` and `onChange` come after the spread props, so the local state wins over them.
  return <SearchField placeholder="Search" {...props} value={value} onChange={setValue} />;
}

export default {
  title: 'SearchField',
  examples: {
    empty: () => <Example />,
    filled: () => <Example value="glaze" />,
    // The spinner takes the place of the clear button that the text would otherwise bring up.
    loading: () => <Example value="glaze" loading />,
    disabled: () => <Example disabled />,
    'with an action': () => <Example value="nora@kiln.example" inlineActionButtonText="Add to workspace" />,
    'action loading': () => (
      <Example
        value="nora@kiln.example"
        inlineActionButtonText="Add to workspace"
        inlineActionButtonLoading
      />
    ),
    fat: () => <Example theme="fat" />,
    'fat and light': () => <Example theme="fat-light" />,
  },
} satisfies GallerySection;
