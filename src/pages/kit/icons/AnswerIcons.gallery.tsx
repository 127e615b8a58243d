import type { GallerySection } from '../gallery/GallerySection';
import { NegativeIcon, PositiveIconLarge } from './AnswerIcons';
import { PositiveIcon } from './PositiveIcon';

export default {
  title: 'AnswerIcons',
  examples: {
    positive: () => <PositiveIcon />,
    'positive, large': () => <PositiveIconLarge />,
    negative: () => <NegativeIcon />,
  },
} satisfies GallerySection;
