/*
 * Gallery examples of CtaButton in its normal and disabled states, both with the same label.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { CtaButton } from './CtaButton';

export default {
  title: 'CtaButton',
  examples: {
    rest: () => <CtaButton>Create a board</CtaButton>,
    disabled: () => <CtaButton disabled>Create a board</CtaButton>,
  },
} satisfies GallerySection;
