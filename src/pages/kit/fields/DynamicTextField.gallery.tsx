/*
 * Shows the text field in the gallery, empty, filled and disabled. `Example` holds the text, so
 * that the width can be seen to follow it while typing.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { DynamicTextField } from './DynamicTextField';

function Example({ initialValue = '', disabled }: { initialValue?: string; disabled?: boolean }) {
  const [value, setValue] = useState(initialValue);
  return (
    <DynamicTextField
      placeholder="Name"
      value={value}
      disabled={disabled}
      onChange={(event) => setValue(event.target.value)}
    />
  );
}

export default {
  title: 'DynamicTextField',
  examples: {
    // Without text, the width comes from the placeholder "Name".
    empty: () => <Example />,
    filled: () => <Example initialValue="Spring collection" />,
    disabled: () => <Example initialValue="Spring collection" disabled />,
  },
} satisfies GallerySection;
