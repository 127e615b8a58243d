/*
 * Shows the section heading twice, once with its text alone and once with an accessory.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { SectionLabel } from './SectionLabel';

export default {
  title: 'SectionLabel',
  examples: {
    default: () => <SectionLabel>Notes</SectionLabel>,
    'with an accessory': () => <SectionLabel accessory="1/3">Subtasks</SectionLabel>,
  },
} satisfies GallerySection;
