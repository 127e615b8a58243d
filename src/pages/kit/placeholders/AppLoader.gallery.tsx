/*
 * Shows the loader from its first frame and from a later starting frame.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { AppLoader } from './AppLoader';

export default {
  title: 'AppLoader',
  examples: {
    loading: () => <AppLoader />,
    'from frame 40': () => <AppLoader startingFrame={40} />,
  },
} satisfies GallerySection;
