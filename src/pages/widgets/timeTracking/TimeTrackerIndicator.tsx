/*
 * Shows a toggle button for a card's time tracker. The user's active tracker decides between the
 * two states, and it counts only if it belongs to this card. A click calls `start` or `stop`, and
 * the spinner shows until that call has finished. The running state isn't set here but follows
 * from the synced data, which is why both paths end in a forced sync.
 */
import { Pause, Timer } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import { useActiveTimeTracker } from '../../data/timeTracking/useActiveTimeTracker';
import { IconButton } from '../../kit/buttons/IconButton';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { TimeTrackerClock } from './TimeTrackerClock';
import { useStartTimeTracker } from './useStartTimeTracker';
import { useStopTimeTracker } from './useStopTimeTracker';

/** The spinner is as large as the icon that it replaces. */
const SPINNER_STYLE = { inlineSize: 'var(--size-icon)', blockSize: 'var(--size-icon)' };

interface TimeTrackerIndicatorProps {
  cardId: string;
  className?: string | undefined;
  tabIndex?: number | undefined;
}

/** Starts and stops tracking the user's time on a card, and shows the clock while it runs. */
export function TimeTrackerIndicator({ cardId, className = '', tabIndex }: TimeTrackerIndicatorProps) {
  const { formatMessage } = useI18n();
  const active = useActiveTimeTracker();
  // A tracker that runs on another card leaves this button in its "start" state.
  const running = active?.cardId === cardId ? active : null;
  const startTracker = useStartTimeTracker();
  // The forced sync fetches the state after the stop, so that `active` doesn't stay outdated.
  const { stop, isStopping } = useStopTimeTracker(cardId, useSyncConnectivityContext().forceSync);
  const [isStarting, setIsStarting] = useState(false);

  const start = async () => {
    setIsStarting(true);
    // This needs no `finally`, because `startTracker` handles its own errors and resolves to
    // false. It also waits for the user's answer if another card is being tracked.
    await startTracker(cardId);
    setIsStarting(false);
  };
  const isBusy = isStarting || isStopping;
  // Names what a click will do, not the current state.
  const text = formatMessage(running ? '_.timeTracker.stop-tracking' : '_.timeTracker.start-tracking');
  return (
    <TooltipSmallInfo className={`TimeTrackerIndicator ${className}`} text={text} position="bottom">
      <IconButton
        aria-label={text}
        aria-busy={isBusy}
        tabIndex={tabIndex}
        isOn={running !== null}
        hasText={running !== null}
        onClick={() => {
          // The button turns into its opposite.
          ignoreDoubleClick();
          // The button is only marked as busy and can still be clicked, so clicks during a request
          // are dropped here.
          if (!isBusy) void (running ? stop() : start());
        }}
      >
        {isBusy ? (
          <LoadingSpinnerIcon style={SPINNER_STYLE} />
        ) : running ? (
          <Pause aria-hidden />
        ) : (
          <Timer aria-hidden />
        )}
        {running && <TimeTrackerClock size="inline" startTime={running.startTime} />}
      </IconButton>
    </TooltipSmallInfo>
  );
}
