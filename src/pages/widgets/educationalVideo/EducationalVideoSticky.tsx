import { Play } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useWindowSize } from '../../kit/layout/useWindowSize';
import { Sticky } from '../../kit/sticky/Sticky';
import { EducationalFilm, FILM_SECONDS } from './EducationalFilm';
import './EducationalVideoSticky.css';

const HEIGHT = 135;
/** In a lower window, only the text is shown, which leaves more of the view. EducationalVideoSticky.css has it too. */
const MIN_WINDOW_HEIGHT_WITH_PICTURE = 800;
const TEXT_HEIGHT = 36;

interface EducationalVideoStickyProps {
  textId: MessageId;
  /** Animated only in `EducationalFilm`. The thumbnail shows its last moment. */
  picture: ReactNode;
  /** What the film's three scenes show. */
  captionIds: readonly MessageId[];
  appearEvent: string;
  dismissEvent: string;
  /** Keeps a bar at the bottom of the window free, in pixels. */
  bottomDistance?: number;
  onClose: () => void;
}

/** The corner widget that plays a film. */
export function EducationalVideoSticky({
  textId,
  picture,
  captionIds,
  appearEvent,
  dismissEvent,
  bottomDistance,
  onClose,
}: EducationalVideoStickyProps) {
  const analytics = useAnalytics();
  const label = useI18n().formatMessage(textId);
  const hasPicture = useWindowSize().height >= MIN_WINDOW_HEIGHT_WITH_PICTURE;
  const openTime = useRef<number | null>(null);
  return (
    <Sticky
      label={label}
      width={240}
      height={hasPicture ? HEIGHT : TEXT_HEIGHT}
      maximizedWidth={720}
      maximizedHeight={405}
      bottomDistance={bottomDistance}
      initialPosition="bottom-right"
      onMount={() => analytics?.track(appearEvent)}
      onMaximize={() => {
        openTime.current = Date.now();
      }}
      onClose={() => {
        const watched = openTime.current === null ? 0 : Math.round((Date.now() - openTime.current) / 1000);
        analytics?.track(dismissEvent, { extra_double1: watched, extra_double2: FILM_SECONDS });
        onClose();
      }}
    >
      {{
        thumbnail: (
          <div className="EducationalVideoSticky">
            {hasPicture && picture}
            <span className="EducationalVideoSticky__text">
              <Play className="u-small-icon" aria-hidden />
              {label}
            </span>
          </div>
        ),
        maximized: <EducationalFilm picture={picture} captionIds={captionIds} />,
      }}
    </Sticky>
  );
}
