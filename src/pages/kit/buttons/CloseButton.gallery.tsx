/*
 * Gallery examples of `CloseButton` in both sizes and disabled; its label is built in.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { CloseButton } from './CloseButton';

export default {
  title: 'CloseButton',
  examples: {
    default: () => <CloseButton />,
    small: () => <CloseButton size="small" />,
    disabled: () => <CloseButton disabled />,
  },
} satisfies GallerySection;
