/*
 * Adds an analytics event to the shared background hook and returns the same pair, so components
 * can use either in the same way.
 */
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { BackgroundChoice } from '../../../data/background/BackgroundChoice';
import { useCustomBackgroundImage } from '../../../data/background/useCustomBackgroundImage';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';

/** Like `useCustomBackgroundImage`, but also tracks each choice. */
export function useSelectBackground(): ReturnType<typeof useCustomBackgroundImage> {
  const analytics = useAnalytics();
  const isDark = useIsAppThemeDark();
  const [selected, setSelected] = useCustomBackgroundImage();
  const select = (choice: BackgroundChoice) => {
    // Bundled images are told apart by their value, while other choices report only their source.
    // The event goes out before the choice is applied, whatever comes of it.
    analytics?.track('changed_background', {
      extra_str1: choice.source === 'bundled' ? choice.value : choice.source,
      extra_str2: isDark ? 'dark' : 'light',
    });
    setSelected(choice);
  };
  return [selected, select];
}
