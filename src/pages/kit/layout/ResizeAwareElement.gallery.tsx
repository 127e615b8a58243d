/*
 * Shows one horizontally resizable box whose text is its own measured width, rounded, with 0
 * standing in until the first measurement arrives.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ResizeAwareElement } from './ResizeAwareElement';

export default {
  title: 'ResizeAwareElement',
  examples: {
    'shows its width': () => (
      <ResizeAwareElement
        tagName="div"
        style={{ overflow: 'hidden', resize: 'horizontal', background: 'var(--color-well)' }}
      >
        {({ width }) => `${Math.round(width ?? 0)} px`}
      </ResizeAwareElement>
    ),
  },
} satisfies GallerySection;
