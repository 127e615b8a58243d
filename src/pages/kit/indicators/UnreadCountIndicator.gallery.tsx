/*
 * Shows the bubble without a number, with the highest printed count, and with the symbol for
 * larger counts.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { UnreadCountIndicator } from './UnreadCountIndicator';

export default {
  title: 'UnreadCountIndicator',
  examples: {
    none: () => <UnreadCountIndicator />,
    nine: () => <UnreadCountIndicator count={9} />,
    'over nine, large': () => <UnreadCountIndicator count={10} size="large" />,
  },
} satisfies GallerySection;
