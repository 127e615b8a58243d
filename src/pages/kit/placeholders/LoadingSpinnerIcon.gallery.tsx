/*
 * Shows the spinner in both sizes, and standing still.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { LoadingSpinnerIcon } from './LoadingSpinnerIcon';

export default {
  title: 'LoadingSpinnerIcon',
  examples: {
    small: () => <LoadingSpinnerIcon />,
    medium: () => <LoadingSpinnerIcon size="medium" />,
    'not spinning': () => <LoadingSpinnerIcon spin={false} />,
  },
} satisfies GallerySection;
