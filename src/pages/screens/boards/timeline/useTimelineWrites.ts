import type { CardRecord } from '../../../../model/records/CardRecord';
import { moveToDay } from '../../../data/cards/correctCardDates';
import { useRescheduleCards } from '../../../data/cards/useRescheduleCards';
import { useSyncRepositionCards } from '../../../data/cards/useSyncRepositionCards';
import {
  FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
  FILTER_UNTAGGED_SEARCH_PARAM_NAME,
} from '../../../data/filters/FilterState';
import type { RecordEdit } from '../../../data/updates/RecordEdit';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { type DaySpan, fromDayNumber } from './timelineDays';
import { getDroppedSpan, type TimelineDrag, type TrackPlace } from './timelineDrag';
import { getCardSpan, type TimelineTrack, type TrackType } from './timelineTracks';

/** Returns the edits that change the length of a bar. A card that had no start date gets one. */
export function getSpanEdits(
  { id, startDate, dueDate }: CardRecord,
  { first, last }: DaySpan,
): RecordEdit<'card'>[] {
  return [
    { id, key: 'startDate', value: moveToDay(startDate, fromDayNumber(first).getTime()) },
    { id, key: 'dueDate', value: moveToDay(dueDate, fromDayNumber(last).getTime()) },
  ];
}

/**
 * Returns the edits that move a card with a due date by some days. A card without a start date gets none, because a
 * later change of its due date would then stretch it over all the days between.
 */
export function getMoveEdits(card: CardRecord, days: number): RecordEdit<'card'>[] {
  const span = getCardSpan(card);
  if (!span) return [];
  const edits = getSpanEdits(card, { first: span.first + days, last: span.last + days });
  return card.startDate ? edits : edits.filter(({ key }) => key === 'dueDate');
}

/** Returns the edits that give a new bar the person or tag of its track. */
export function getTrackEdits(
  { id, owners, tags }: CardRecord,
  type: TrackType,
  trackId: string,
): RecordEdit<'card'>[] {
  const add = (ids: readonly string[], noneId: string) =>
    trackId === noneId ? [] : [...ids.filter((other) => other !== trackId), trackId];
  if (type === 'people')
    return [{ id, key: 'owners', value: add(owners, FILTER_UNASSIGNED_SEARCH_PARAM_NAME) }];
  if (type === 'tags') return [{ id, key: 'tags', value: add(tags, FILTER_UNTAGGED_SEARCH_PARAM_NAME) }];
  return [];
}

/** Returns the functions that write what a drag or a key has changed in the timeline. */
export function useTimelineWrites(tracks: readonly TimelineTrack[], type: TrackType) {
  const rescheduleCards = useRescheduleCards();
  const repositionCards = useSyncRepositionCards();

  const setSpan = useStableCallback((card: CardRecord, span: DaySpan) =>
    rescheduleCards(getSpanEdits(card, span)),
  );
  const moveDays = useStableCallback((card: CardRecord, days: number) =>
    rescheduleCards(getMoveEdits(card, days)),
  );
  /** The card keeps its neighbour above, although the section also has cards that the timeline doesn't show. */
  const setPlace = useStableCallback(({ id }: CardRecord, { trackId, index }: TrackPlace) => {
    const shown = new Set(tracks.find((track) => track.id === trackId)?.items.map(({ card }) => card.id)).add(
      id,
    );
    repositionCards({ cardIds: [id], sectionId: trackId, index, filter: (card) => shown.has(card.id) });
  });
  const drop = useStableCallback((drag: TimelineDrag) => {
    const { card, place, days } = drag;
    if (drag.isOverSidebar) {
      if (drag.type === 'new') return;
      rescheduleCards([{ id: card.id, key: 'dueDate', value: null }]);
      return;
    }
    if (drag.type === 'new') {
      if (!place) return;
      rescheduleCards([
        ...getSpanEdits(card, getDroppedSpan(drag)),
        ...getTrackEdits(card, type, place.trackId),
      ]);
    } else if (days !== 0) {
      if (drag.type === 'move') moveDays(card, days);
      else setSpan(card, getDroppedSpan(drag));
    }
    if (place && type === 'sections') setPlace(card, place);
  });
  return { drop, setSpan, moveDays, setPlace };
}
