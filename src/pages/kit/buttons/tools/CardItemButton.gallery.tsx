/*
 * Gallery examples of CardItemButton, covering both themes with and without the primary highlight.
 * The disabled state is shown for the default theme only.
 */
import type { GallerySection } from '../../gallery/GallerySection';
import { CardItemButton } from './CardItemButton';

export default {
  title: 'CardItemButton',
  examples: {
    default: () => <CardItemButton>Today</CardItemButton>,
    primary: () => <CardItemButton isPrimary>Today</CardItemButton>,
    filter: () => <CardItemButton theme="filter">Due date</CardItemButton>,
    'filter, primary': () => (
      <CardItemButton theme="filter" isPrimary>
        Due date
      </CardItemButton>
    ),
    disabled: () => <CardItemButton disabled>Today</CardItemButton>,
  },
} satisfies GallerySection;
