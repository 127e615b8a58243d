/*
 * Draws a small board as an SVG and hands it to EducationalVideoSticky with three captions and the
 * names of two analytics events. The sticky shows the same picture in its thumbnail, if the window
 * is high enough, and in the maximized film, so the drawing has to work at both sizes. Its view
 * box of 720 by 405 equals the maximized size.
 */
import { EducationalVideoSticky } from './EducationalVideoSticky';
import './BoardVideo.css';

/** Shows in three scenes how a team uses a board: for a project, to update a status and to see who does what. */
export function BoardVideo({ onClose }: { onClose: () => void }) {
  return (
    <EducationalVideoSticky
      textId="EducationalVideo.board.text"
      picture={<Picture />}
      captionIds={[
        'Onboarding.stepContent.marketingWorkspace',
        'Onboarding.stepContent.marketingDragAndDrop',
        'Onboarding.stepContent.marketingPeopleView',
      ]}
      appearEvent="video_board_appeared"
      dismissEvent="video_board_dismissed"
      onClose={onClose}
    />
  );
}

interface CardProps {
  x: number;
  y: number;
  /**
   * The width of the bar that stands for the title, not a text. The bar starts at 14 and the
   * circle at 120, so a value below 106 keeps them apart.
   */
  title: number;
  color: string;
  className?: string;
}

function Card({ x, y, title, color, className }: CardProps) {
  return (
    <g className={className}>
      <rect x={x} y={y} width="152" height="44" rx="10" fill="var(--art-paper)" />
      <rect x={x + 14} y={y + 17} width={title} height="10" rx="5" fill="var(--art-land-deep)" />
      <circle className="BoardVideo__person" cx={x + 130} cy={y + 22} r="10" fill={color} />
    </g>
  );
}

const SUN = 'var(--art-sun)';
const SKY = 'var(--art-sky-deep)';

/** A board with three sections, between which a card has moved. */
function Picture() {
  // A section is 176 wide and a card 152, so an inset of 12 centres the card. The middle section,
  // at 272, gets no second card in the loop: the moved card fills that place, at 272 + 12 = 284.
  // It comes last because SVG paints later elements on top.
  return (
    <svg viewBox="0 0 720 405" preserveAspectRatio="xMidYMin slice" aria-hidden="true">
      <path fill="var(--art-sky)" d="M0 0h720v405H0z" />
      {[72, 272, 472].map((x, index) => (
        <g key={x} className="BoardVideo__section">
          <rect x={x} y="36" width="176" height="270" rx="16" fill="var(--art-land)" />
          <rect x={x + 14} y="54" width={72 - 12 * index} height="10" rx="5" fill="var(--art-line)" />
          <Card x={x + 12} y={82} title={88 - 14 * index} color={index === 1 ? SUN : SKY} />
          {index !== 1 && <Card x={x + 12} y={134} title={68} color={index === 0 ? SUN : SKY} />}
        </g>
      ))}
      <Card className="BoardVideo__moved" x={284} y={134} title={80} color={SKY} />
    </svg>
  );
}
