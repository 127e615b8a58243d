/*
 * Shows the tracked card's name, a running clock and two separate ways out: pausing and closing.
 * Pausing goes through the stop hook, which receives `onStopped`, while the close button calls
 * `onClose` directly and requests no stop. The parent decides what opening, stopping and closing
 * do to the window.
 */
import { Pause } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useTrackedCard } from '../../data/timeTracking/useTrackedCard';
import { BareButton } from '../../kit/buttons/BareButton';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { TimeTrackerClock } from '../../widgets/timeTracking/TimeTrackerClock';
import { useStopTimeTracker } from '../../widgets/timeTracking/useStopTimeTracker';
import './TimeTrackerWindowContent.css';

interface TimeTrackerWindowContentProps {
  cardId: string;
  /** In epoch milliseconds. */
  startTime: number;
  onOpenCard: () => void;
  onStopped: () => void;
  /**
   * Not a sign that tracking has ended: the tracker may still be running when this is called.
   */
  onClose: () => void;
}

/** The content of the time-tracker window. The tracker can be stopped even if its card is gone. */
export function TimeTrackerWindowContent(props: TimeTrackerWindowContentProps) {
  const { cardId, startTime, onOpenCard, onStopped, onClose } = props;
  // Name and availability are checked separately. Without a name the button is left out; with a
  // name but an unavailable card it stays readable but disabled. The clock and the pause button
  // depend on neither.
  const card = useTrackedCard(cardId);
  const { stop, isStopping } = useStopTimeTracker(cardId, onStopped);
  return (
    <main className="TimeTrackerWindowContent">
      {card.name && (
        <BareButton
          className="TimeTrackerWindowContent__card u-cut"
          dir="auto"
          disabled={!card.isAvailable}
          onClick={onOpenCard}
        >
          {card.name}
        </BareButton>
      )}
      <TimeTrackerClock startTime={startTime} />
      <ButtonRounded isLoading={isStopping} onClick={stop}>
        <Pause className="u-small-icon" fill="currentColor" aria-hidden />
        <FormattedMessage id="_.buttons.pause" />
      </ButtonRounded>
      <span className="TimeTrackerWindowContent__close">
        <CloseButton size="small" onClick={onClose} />
      </span>
    </main>
  );
}
