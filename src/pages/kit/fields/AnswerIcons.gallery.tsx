/*
 * Shows the answer icons in the gallery; the small positive one comes from the menus, the others
 * from `AnswerIcons`.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { PositiveIcon } from '../menus/PositiveIcon';
import { NegativeIcon, PositiveIconLarge } from './AnswerIcons';

export default {
  title: 'AnswerIcons',
  examples: {
    positive: () => <PositiveIcon />,
    'positive, large': () => <PositiveIconLarge />,
    negative: () => <NegativeIcon />,
  },
} satisfies GallerySection;
