/*
 * Renders a fixed set of grey columns with fake cards, and a visually hidden text that tells
 * screen readers that the content is loading.
 */
import { range } from 'es-toolkit';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { Skeleton } from '../../../kit/placeholders/Skeleton';
import './CustomViewSectionSkeletons.css';

/**
 * One number of cards for each column, so this makes four columns with 13 cards in all.
 */
const CARD_COUNTS = [4, 3, 2, 4];

/** Placeholder columns, shown while the service computes a report. */
export function CustomViewSectionSkeletons() {
  return (
    <div className="CustomViewSectionSkeletons" role="status">
      <span className="u-visually-hidden">
        <FormattedMessage id="_.text.loading" />
      </span>
      {CARD_COUNTS.map((cardCount, column) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the placeholders never change.
        <CustomViewSectionSkeleton key={column} cardCount={cardCount} />
      ))}
    </div>
  );
}

function CustomViewSectionSkeleton({ cardCount }: { cardCount: number }) {
  // range(3) gives 0, 1 and 2, which serve as keys because the cards are never reordered.
  return (
    <div className="CustomViewSectionSkeleton">
      {range(cardCount).map((card) => (
        <FakeCard key={card} />
      ))}
    </div>
  );
}

function FakeCard() {
  return (
    <div className="FakeCard">
      <Skeleton height="12px" className="FakeCard__path" />
      <Skeleton height="16px" />
    </div>
  );
}
