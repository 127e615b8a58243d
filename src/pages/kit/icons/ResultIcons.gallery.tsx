import type { GallerySection } from '../gallery/GallerySection';
import { PositiveIcon } from './PositiveIcon';
import { NegativeIcon, PositiveIconLarge } from './ResultIcons';

export default {
  title: 'ResultIcons',
  examples: {
    positive: () => <PositiveIcon />,
    'positive, large': () => <PositiveIconLarge />,
    negative: () => <NegativeIcon />,
  },
} satisfies GallerySection;
