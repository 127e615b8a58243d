/*
 * Nothing is drawn until a tracker runs. From then on one component for each tracker id asks for
 * the code of the bar and of the window, and draws either part as soon as its module has arrived.
 * The `timeTracker` object from the start objects links the two: its `close` event makes the bar
 * offer to open the window, and that action shows the window again.
 */
import { useEffect, useState } from 'react';
import type { TimeTracker } from '../../data/timeTracking/timeTrackerRequests';
import { useActiveTimeTracker } from '../../data/timeTracking/useActiveTimeTracker';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStartObjects } from '../start/StartObjectsContext';

const bannerModule = new LazyModule(() => import('./AppHeaderTimeTrackerBanner'));
const trackerModule = new LazyModule(() => import('../../screens/timeTracker/PictureInPictureTimeTracker'));

/** Shows the running tracker in a bar and in a window of its own, on whichever device it was started. */
export function AppTimeTracker() {
  const running = useActiveTimeTracker();
  // A tracker with another id gets a new component, so `isWindowOpen` starts at true again.
  return running && <RunningTimeTracker key={running.id} running={running} />;
}

function RunningTimeTracker({ running }: { running: TimeTracker }) {
  const { timeTracker } = useStartObjects();
  const banner = useLazyModule(bannerModule, true);
  const tracker = useLazyModule(trackerModule, true);
  const [isWindowOpen, setIsWindowOpen] = useState(true);
  useEffect(() => {
    const handleClose = () => setIsWindowOpen(false);
    // `off` needs the very function that `on` got, so both are called within one effect.
    timeTracker.on('close', handleClose);
    return () => timeTracker.off('close', handleClose);
  }, [timeTracker]);
  const openWindow = () => {
    timeTracker.show(running);
    setIsWindowOpen(true);
  };
  return (
    <>
      {banner && (
        <banner.AppHeaderTimeTrackerBanner
          running={running}
          openWindow={isWindowOpen ? undefined : openWindow}
        />
      )}
      {tracker && (
        <tracker.PictureInPictureTimeTracker
          cardId={running.cardId}
          startTime={running.startTime}
          trackerWindow={timeTracker}
        />
      )}
    </>
  );
}
