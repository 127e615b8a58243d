/*
 * Shows three lines in a box of fixed width.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { Skeleton } from './Skeleton';

export default {
  title: 'Skeleton',
  examples: {
    'three lines': () => (
      <div style={{ inlineSize: 200 }}>
        <Skeleton count={3} />
      </div>
    ),
  },
} satisfies GallerySection;
