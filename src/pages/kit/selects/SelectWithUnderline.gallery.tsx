/*
 * Shows the underlined select in the middle of a sentence, where the chosen label completes the
 * wording, as in "On the first Monday".
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { SelectWithUnderline } from './SelectWithUnderline';

const OPTIONS = [
  { value: 1, label: 'first' },
  { value: 2, label: 'second' },
  { value: -1, label: 'last' },
];

function Example({ disabled }: { disabled?: boolean }) {
  // The state is a number, but the select reports a string, so `onChange` converts it: "-1"
  // becomes -1, the value of "last".
  const [value, setValue] = useState(1);
  return (
    <p>
      On the{' '}
      <SelectWithUnderline
        aria-label="Week"
        options={OPTIONS}
        value={value}
        disabled={disabled}
        onChange={(week) => setValue(Number(week))}
      />{' '}
      Monday
    </p>
  );
}

export default {
  title: 'SelectWithUnderline',
  examples: { chosen: () => <Example />, disabled: () => <Example disabled /> },
} satisfies GallerySection;
