/*
 * Gallery examples that print the loading state as text, once for a picture that loads and once
 * for an empty data URL that can't be decoded.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ImageLoader } from './ImageLoader';

const PICTURE =
  "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='40' height='40'%3E%3Ccircle cx='20' cy='20' r='16' fill='%23ffa23a'/%3E%3C/svg%3E";

export default {
  title: 'ImageLoader',
  examples: {
    loaded: () => <ImageLoader src={PICTURE} render={(state) => state} />,
    failed: () => <ImageLoader src="data:," render={(state) => state} />,
  },
} satisfies GallerySection;
