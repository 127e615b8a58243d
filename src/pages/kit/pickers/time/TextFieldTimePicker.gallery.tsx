/*
 * Registers gallery examples of the time field, all built on one stateful wrapper that holds the
 * picked time.
 */
import { useState } from 'react';
import type { GallerySection } from '../../gallery/GallerySection';
import { TextFieldTimePicker, type TextFieldTimePickerProps } from './TextFieldTimePicker';

function Example(props: Partial<TextFieldTimePickerProps>) {
  // The function runs on mount only and gives 09:30 local time today, since `setHours` returns a
  // timestamp.
  const [timestamp, setTimestamp] = useState(() => new Date().setHours(9, 30, 0, 0));
  return (
    <TextFieldTimePicker
      aria-label="Time"
      {...props}
      timestamp={timestamp}
      onChange={(time) => setTimestamp(time.timestamp)}
    />
  );
}

export default {
  title: 'TextFieldTimePicker',
  examples: {
    rest: () => <Example />,
    crowded: () => <Example theme="crowded" />,
    disabled: () => <Example disabled />,
  },
} satisfies GallerySection;
