import {
  useIsStickyBoardVideoDismissed,
  useIsStickyMyDayVideoDismissed,
} from '../../data/settings/userSettingsKeys';
import { LazyModule } from '../../kit/hooks/LazyModule';

/** The films, each under the user setting that records its dismissal. */
export const videosConfig = {
  isStickyMyDayVideoDismissed: {
    module: new LazyModule(async () => (await import('./MyDayVideo')).MyDayVideo, { isOnFirstScreen: true }),
    useIsDismissed: useIsStickyMyDayVideoDismissed,
  },
  isStickyBoardVideoDismissed: {
    module: new LazyModule(async () => (await import('./BoardVideo')).BoardVideo),
    useIsDismissed: useIsStickyBoardVideoDismissed,
  },
};
