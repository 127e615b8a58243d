import { Play } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { Sticky } from '../../kit/sticky/Sticky';
import { FILM_SECONDS, MyDayFilm, MyDayFilmPicture } from './MyDayFilm';
import './MyDayVideoSticky.css';

/** The space that the bar for new tasks takes at the bottom of My Day, in pixels. */
const ADD_BAR_SPACE = 80;

/** The corner widget that plays the film about My Day. */
export function MyDayVideoSticky({ onClose }: { onClose: () => void }) {
  const analytics = useAnalytics();
  const label = useI18n().formatMessage('EducationalVideo.myDay.text');
  const openTime = useRef<number | null>(null);
  return (
    <Sticky
      label={label}
      width={240}
      height={135}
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
            <MyDayFilmPicture />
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
