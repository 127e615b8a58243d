/*
 * Gallery examples of `BareButton`, enabled and disabled; `satisfies` checks their shape but keeps
 * the exact type.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { BareButton } from './BareButton';

export default {
  title: 'BareButton',
  examples: {
    rest: () => <BareButton onClick={() => {}}>Plain as text</BareButton>,
    disabled: () => <BareButton disabled>Plain as text</BareButton>,
  },
} satisfies GallerySection;
