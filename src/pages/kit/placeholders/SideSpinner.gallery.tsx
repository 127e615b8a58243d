/*
 * Shows the same label with its spinner idle and active, for comparing the layout.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { SideSpinner } from './SideSpinner';

export default {
  title: 'SideSpinner',
  examples: {
    rest: () => <SideSpinner isVisible={false}>Add to workspace</SideSpinner>,
    loading: () => <SideSpinner isVisible>Add to workspace</SideSpinner>,
  },
} satisfies GallerySection;
