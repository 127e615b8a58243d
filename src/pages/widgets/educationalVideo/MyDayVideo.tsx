/*
 * Draws a planned day as an SVG, with tasks on the left and a calendar column on the right, and
 * passes it to EducationalVideoSticky with captions and event names. The sticky does the opening,
 * closing and tracking. The captions are in the order of the film's scenes. Unlike the film about
 * boards, this one sets a bottom distance.
 */
import { useId } from 'react';
import { EducationalVideoSticky } from './EducationalVideoSticky';
import './MyDayVideo.css';

/** The space that the bar for new tasks takes at the bottom of My Day, in pixels. */
const ADD_BAR_SPACE = 80;

/** Shows in three scenes how a day is planned: with own tasks, with suggestions and with events. */
export function MyDayVideo({ onClose }: { onClose: () => void }) {
  return (
    <EducationalVideoSticky
      textId="EducationalVideo.myDay.text"
      picture={<Picture />}
      captionIds={[
        'MyDayRouteTitle.rotatingSubtitle.0',
        'MyDayDroppableContent.title',
        'MyDayRouteCalendar.joinMeetings',
      ]}
      appearEvent="video_my_day_appeared"
      dismissEvent="video_my_day_dismissed"
      bottomDistance={ADD_BAR_SPACE}
      onClose={onClose}
    />
  );
}

interface TaskProps {
  y: number;
  /**
   * The width of the bar that stands for the title, in units of the view box. The bar starts at
   * 142 and the row ends at 400, so the widest one here, 190, ends at 332.
   */
  title: number;
  className: string;
}

function Task({ y, title, className }: TaskProps) {
  return (
    <g className={className}>
      <rect x="96" y={y} width="304" height="44" rx="12" fill="var(--art-paper)" />
      <circle cx="120" cy={y + 22} r="9" fill="none" stroke="var(--art-line)" strokeWidth="2" />
      <rect x="142" y={y + 17} width={title} height="10" rx="5" fill="var(--art-land-deep)" />
    </g>
  );
}

/** A planned day. */
function Picture() {
  // The picture can be in the document twice, as the thumbnail and in the film, and ids are shared
  // by the whole document. A fixed id could make one copy refer to the clip path of the other.
  const clipId = useId();
  // The sun reaches down to 190 + 92 = 282, but the clip path cuts it at 250, where the lower band
  // begins, so it seems to stand behind the horizon. The event ends at 48 + 44 = 92, and the tasks
  // follow at 104, 158 and 212, which leaves gaps of 10 between rows of 44.
  return (
    <svg viewBox="0 0 720 405" preserveAspectRatio="xMidYMin slice" aria-hidden="true">
      <clipPath id={clipId}>
        <path d="M0 0h720v250H0z" />
      </clipPath>
      <path fill="var(--art-sky)" d="M0 0h720v405H0z" />
      <g clipPath={`url(#${clipId})`}>
        <circle className="MyDayVideo__sun" cx="360" cy="190" r="92" fill="var(--art-sun)" />
      </g>
      <path fill="var(--art-sky-deep)" d="M0 250h720v155H0z" />
      <rect x="480" y="40" width="176" height="270" rx="16" fill="var(--art-land)" />
      <rect x="500" y="60" width="72" height="10" rx="5" fill="var(--art-line)" />
      {[92, 142, 192].map((y) => (
        <g key={y}>
          <rect x="496" y={y} width="144" height="38" rx="10" fill="var(--art-paper)" />
          <rect
            x="510"
            y={y + 14}
            width={y === 142 ? 96 : 72}
            height="10"
            rx="5"
            fill="var(--art-land-deep)"
          />
        </g>
      ))}
      <g className="MyDayVideo__event">
        <rect x="96" y="48" width="304" height="44" rx="12" fill="var(--art-paper)" />
        <rect x="96" y="48" width="8" height="44" rx="4" fill="var(--art-sun)" />
        <rect x="120" y="65" width="120" height="10" rx="5" fill="var(--art-land-deep)" />
        <rect x="336" y="58" width="52" height="24" rx="12" fill="var(--art-sky-deep)" />
        <path fill="var(--art-paper)" d="M352 64h12v12h-12zm14 4 6-4v12l-6-4z" />
      </g>
      <Task className="MyDayVideo__first" y={104} title={168} />
      <Task className="MyDayVideo__second" y={158} title={120} />
      <Task className="MyDayVideo__third" y={212} title={190} />
    </svg>
  );
}
