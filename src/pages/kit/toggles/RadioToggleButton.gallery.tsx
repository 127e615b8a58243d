/*
 * Shows the toggle in its themes and in two fixed states.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { RadioToggleButton } from './RadioToggleButton';

function Themes() {
  // The three themes share one state, so a click on one switches them all.
  const [isChecked, setIsChecked] = useState(true);
  const props = { checked: isChecked, onChange: setIsChecked };
  return (
    <>
      <RadioToggleButton {...props} title="Default" />
      <RadioToggleButton {...props} title="Modern" theme="modern" />
      <RadioToggleButton {...props} title="Check" theme="check" />
    </>
  );
}

export default {
  title: 'RadioToggleButton',
  examples: {
    themes: Themes,
    // Without `onChange` the example stays as it is when clicked.
    unchecked: () => <RadioToggleButton checked={false} title="Every week" />,
    disabled: () => <RadioToggleButton checked disabled title="Every week" />,
  },
} satisfies GallerySection;
