/*
 * Shows the select with the custom popup, enabled and disabled. The chosen period lives in the
 * state of each example.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { SimpleSelect } from './SimpleSelect';

const ITEMS = [
  { value: 'week', label: 'Week' },
  { value: 'month', label: 'Month' },
  { value: 'quarter', label: 'Quarter' },
];

function Example({ disabled }: { disabled?: boolean }) {
  // The value must match one of `ITEMS`, from which the trigger takes its label.
  const [value, setValue] = useState('month');
  return (
    <SimpleSelect label="Period" items={ITEMS} value={value} onValueChange={setValue} disabled={disabled} />
  );
}

export default {
  title: 'SimpleSelect',
  examples: { rest: () => <Example />, disabled: () => <Example disabled /> },
} satisfies GallerySection;
