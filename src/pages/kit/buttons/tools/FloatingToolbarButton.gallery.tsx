/*
 * Gallery examples of FloatingToolbarButton and of ResetFiltersButton, which is built on it.
 * ButtonsBar and ErrorFallback are shown in the same section.
 */
import type { GallerySection } from '../../gallery/GallerySection';
import { ErrorFallback } from '../../placeholders/ErrorFallback';
import { ButtonsBar } from '../ButtonsBar';
import { FloatingToolbarButton } from './FloatingToolbarButton';
import { ResetFiltersButton } from './ResetFiltersButton';

export default {
  title: 'FloatingToolbarButton',
  examples: {
    rest: () => <FloatingToolbarButton>Show done tasks</FloatingToolbarButton>,
    'reset filters': () => <ResetFiltersButton onClick={() => {}} />,
    'card buttons': () => <ButtonsBar ids={['Cancel', 'Save']} renderButton={(id) => id} />,
    'after an error': () => <ErrorFallback />,
  },
} satisfies GallerySection;
