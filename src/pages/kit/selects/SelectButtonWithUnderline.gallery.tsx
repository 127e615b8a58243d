/*
 * Shows the underlined button enabled and disabled, with a date as its text and no click handler.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { SelectButtonWithUnderline } from './SelectButtonWithUnderline';

export default {
  title: 'SelectButtonWithUnderline',
  examples: {
    rest: () => <SelectButtonWithUnderline value="March 18" />,
    disabled: () => <SelectButtonWithUnderline value="March 18" disabled />,
  },
} satisfies GallerySection;
