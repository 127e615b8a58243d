import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { useStopTimeTracker } from '../../widgets/timeTracking/useStopTimeTracker';

interface TimeTrackerWindow {
  show(tracker: { cardId: string; startTime: number }): void;
  close(isImmediate: boolean): void;
  /** "close" fires only when the user closes the window. */
  on(event: 'close', listener: () => void): void;
  off(event: 'close', listener: () => void): void;
}

interface PictureInPictureTimeTrackerProps {
  cardId: string;
  startTime: number;
  trackerWindow: TimeTrackerWindow;
}

/** Shows the time-tracker window while mounted. If the user closes it, asks whether to stop tracking. */
export function PictureInPictureTimeTracker({
  cardId,
  startTime,
  trackerWindow,
}: PictureInPictureTimeTrackerProps) {
  const { forceSync } = useSyncConnectivityContext();
  const [isAsking, setIsAsking] = useState(false);
  const { stop, isStopping } = useStopTimeTracker(cardId, () => {
    setIsAsking(false);
    forceSync();
  });

  useEffect(() => {
    const ask = () => setIsAsking(true);
    trackerWindow.on('close', ask);
    trackerWindow.show({ cardId, startTime });
    return () => {
      trackerWindow.off('close', ask);
      // Closed immediately, because the next tracker can't be shown while this window is open.
      trackerWindow.close(true);
    };
  }, [trackerWindow, cardId, startTime]);

  return (
    <ConfirmModal
      isVisible={isAsking}
      isLoading={isStopping}
      headerElement={<FormattedMessage id="_.timeTracker.stop-tracking-dialog.header" />}
      mainElement={<FormattedMessage id="_.timeTracker.stop-tracking-dialog.body" />}
      declineElement={<FormattedMessage id="_.buttons.no" />}
      acceptElement={<FormattedMessage id="_.timeTracker.stop-tracking" />}
      onDecline={() => setIsAsking(false)}
      onAccept={stop}
    />
  );
}
