/*
 * Gallery examples of `CollapseButton` in both states; the caller supplies the label and the
 * state.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { CollapseButton } from './CollapseButton';

export default {
  title: 'CollapseButton',
  examples: {
    expanded: () => <CollapseButton aria-label="Collapse" isCollapsed={false} />,
    collapsed: () => <CollapseButton aria-label="Collapse" isCollapsed />,
  },
} satisfies GallerySection;
