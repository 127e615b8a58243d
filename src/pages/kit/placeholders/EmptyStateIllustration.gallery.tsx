/*
 * Shows the illustration as it is, since it takes no props.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { EmptyStateIllustration } from './EmptyStateIllustration';

export default {
  title: 'EmptyStateIllustration',
  examples: { rest: () => <EmptyStateIllustration /> },
} satisfies GallerySection;
