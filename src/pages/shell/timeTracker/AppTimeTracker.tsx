import { useActiveTimeTracker } from '../../data/timeTracking/useActiveTimeTracker';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStartObjects } from '../start/StartObjectsContext';

const trackerModule = new LazyModule(() => import('../../screens/timeTracker/PictureInPictureTimeTracker'));

/** Keeps the time-tracker window open while a tracker is running, on whichever device it was started. */
export function AppTimeTracker() {
  const { timeTracker } = useStartObjects();
  const running = useActiveTimeTracker();
  const loaded = useLazyModule(trackerModule, running !== null);
  if (!running || !loaded) return null;
  return (
    <loaded.PictureInPictureTimeTracker
      key={running.id}
      cardId={running.cardId}
      startTime={running.startTime}
      trackerWindow={timeTracker}
    />
  );
}
