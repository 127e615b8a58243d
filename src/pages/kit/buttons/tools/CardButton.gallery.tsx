/*
 * Gallery examples of CardButton when it is active, disabled or has no value.
 */
import { Calendar } from 'lucide-react';
import type { GallerySection } from '../../gallery/GallerySection';
import { CardButton } from './CardButton';

/**
 * Does nothing, but CardButton counts as inactive without a handler, so the active example needs
 * one.
 */
const open = () => {};

export default {
  title: 'CardButton',
  examples: {
    active: () => (
      <CardButton onClick={open} icon={<Calendar aria-hidden />}>
        Mar 14
      </CardButton>
    ),
    disabled: () => (
      <CardButton onClick={open} disabled icon={<Calendar aria-hidden />}>
        Mar 14
      </CardButton>
    ),
    'without a value': () => (
      <CardButton isEmptyState icon={<Calendar aria-hidden />}>
        No date
      </CardButton>
    ),
  },
} satisfies GallerySection;
