/*
 * Shows pairs of radio buttons in the gallery, each pair holding its own selected value.
 */
import { useId, useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { RadioButton, type RadioButtonProps } from './RadioButton';

function Example(props: Partial<RadioButtonProps<string>>) {
  // Several examples can be on one page. With a shared name the browser would treat them as one
  // group and allow a single checked radio among them.
  const name = useId();
  const [value, setValue] = useState('never');
  return (
    <div style={{ display: 'flex', gap: 'var(--space-5)' }}>
      {['never', 'date'].map((option) => (
        <RadioButton
          key={option}
          {...props}
          name={name}
          aria-label={option}
          value={option}
          selectedValue={value}
          onChange={setValue}
        />
      ))}
    </div>
  );
}

export default {
  title: 'RadioButton',
  examples: {
    rest: () => <Example />,
    modern: () => <Example theme="modern" />,
    disabled: () => <Example disabled />,
  },
} satisfies GallerySection;
