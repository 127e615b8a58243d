import { Play } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useWindowSize } from '../../kit/layout/useWindowSize';
import { Sticky } from '../../kit/sticky/Sticky';
import { FILM_SECONDS, MyDayFilm, MyDayFilmPicture } from './MyDayFilm';
import './MyDayVideoSticky.css';

/** The space that the bar for new tasks takes at the bottom of My Day, in pixels. */
const ADD_BAR_SPACE = 80;

const HEIGHT = 135;
/** In a lower window, only the caption is shown, which leaves the suggestions in view. MyDayVideoSticky.css has it too. */
const MIN_WINDOW_HEIGHT_WITH_PICTURE = 800;
const CAPTION_HEIGHT = 36;

/** The corner widget that plays the film about My Day. */
export function MyDayVideoSticky({ onClose }: { onClose: () => void }) {
  const analytics = useAnalytics();
  const label = useI18n().formatMessage('EducationalVideo.myDay.text');
  const hasPicture = useWindowSize().height >= MIN_WINDOW_HEIGHT_WITH_PICTURE;
  const openTime = useRef<number | null>(null);
  return (
    <Sticky
      label={label}
      width={240}
      height={hasPicture ? HEIGHT : CAPTION_HEIGHT}
      maximizedWidth={720}
      maximizedHeight={405}
      bottomDistance={ADD_BAR_SPACE}
      initialPosition="bottom-right"
      onMount={() => analytics?.track('video_my_day_appeared')}
      onMaximize={() => {
        openTime.current = Date.now();
      }}
      onClose={() => {
        const watched = openTime.current === null ? 0 : Math.round((Date.now() - openTime.current) / 1000);
        analytics?.track('video_my_day_dismissed', { extra_double1: watched, extra_double2: FILM_SECONDS });
        onClose();
      }}
    >
      {{
        thumbnail: (
          <div className="MyDayVideoSticky">
            {hasPicture && <MyDayFilmPicture />}
            <span className="MyDayVideoSticky__caption">
              <Play className="u-small-icon" aria-hidden />
              {label}
            </span>
          </div>
        ),
        maximized: <MyDayFilm />,
      }}
    </Sticky>
  );
}
