/*
 * Shows the select in its empty, chosen, disabled and modern forms. Each example mounts its own
 * `Example`, which holds the choice in state, so a gallery visitor can change one without
 * affecting the others.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { Select, type SelectProps } from './Select';

const OPTIONS = [
  { value: 'day', label: 'Every day' },
  { value: 'week', label: 'Every week' },
  { value: 'month', label: 'Every month' },
];

function Example({
  value: initialValue = null,
  ...props
}: Pick<SelectProps, 'value' | 'theme' | 'disabled'>) {
  // `value` only seeds the state. Without a prop it is null, which leaves the placeholder showing.
  const [value, setValue] = useState(initialValue);
  return (
    <Select
      {...props}
      aria-label="Repeat"
      placeholder="Repeat"
      options={OPTIONS}
      value={value}
      onChange={setValue}
    />
  );
}

export default {
  title: 'Select',
  examples: {
    'no selection': () => <Example />,
    selected: () => <Example value="week" />,
    disabled: () => <Example value="week" disabled />,
    modern: () => <Example value="week" theme="modern" />,
  },
} satisfies GallerySection;
