/*
 * Puts the suggestions list behind a dynamic import, so that the panel can load it separately.
 */
import { LazyModule } from '../../../kit/hooks/LazyModule';

export const suggestionsModule = new LazyModule(() => import('./MyDaySuggestions'), {
  isOnFirstScreen: true,
});
