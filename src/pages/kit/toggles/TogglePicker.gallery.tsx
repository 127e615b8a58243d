/*
 * Shows the picker in the gallery with two numeric options, enabled and disabled. The state starts
 * at 12, so the first click selects 24 and the next one 12 again.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { TogglePicker } from './TogglePicker';

const OPTIONS = [
  { value: 12, label: '12 Hour' },
  { value: 24, label: '24 Hour' },
];

function Example({ disabled }: { disabled?: boolean }) {
  const [value, setValue] = useState(12);
  return (
    <TogglePicker
      label="Time format"
      options={OPTIONS}
      value={value}
      disabled={disabled}
      onChange={setValue}
    />
  );
}

export default {
  title: 'TogglePicker',
  examples: { rest: () => <Example />, disabled: () => <Example disabled /> },
} satisfies GallerySection;
