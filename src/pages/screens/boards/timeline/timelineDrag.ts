import type { CardRecord } from '../../../../model/records/CardRecord';
import type { DaySpan } from './timelineDays';
import type { TimelineItem, TimelineTrack } from './timelineTracks';

export interface TrackPlace {
  readonly trackId: string;
  /** The number of other bars above. */
  readonly index: number;
}

/** "start" and "end" change one date of a bar. "new" brings in a card that has no due date. */
export interface TimelineDrag {
  readonly type: 'move' | 'start' | 'end' | 'new';
  readonly card: CardRecord;
  /** The key of the dragged bar. */
  readonly key: string;
  /** Where the bar is stored or, for a new one, where it would be dropped. */
  readonly span: DaySpan;
  /** How far the pointer has moved since the start of the drag. */
  readonly days: number;
  /** Null if the bar stays in its row. */
  readonly place: TrackPlace | null;
  /** Whether a drop would remove the card's dates. */
  readonly isOverSidebar: boolean;
}

/** Returns the dates that a drop would give the bar. A bar is never shorter than a day. */
export function getDroppedSpan({ type, span: { first, last }, days }: TimelineDrag): DaySpan {
  if (type === 'start') return { first: Math.min(first + days, last), last };
  if (type === 'end') return { first, last: Math.max(last + days, first) };
  return { first: first + days, last: last + days };
}

/** Returns the tracks as they would be after a drop. */
export function previewDrag(
  tracks: readonly TimelineTrack[],
  drag: TimelineDrag | null,
): readonly TimelineTrack[] {
  if (!drag || drag.isOverSidebar || (drag.type === 'new' && !drag.place)) return tracks;
  const { card, key, place } = drag;
  const span = getDroppedSpan(drag);
  const moved: TimelineItem = { key, card, ...span };
  return tracks.map((track) => {
    const isTarget = track.id === place?.trackId;
    if (!isTarget && !track.items.some((item) => item.card.id === card.id)) return track;
    // A card that is shown in several tracks changes in all of them.
    const items = track.items
      .filter((item) => !place || item.key !== key)
      .map((item) => (item.card.id === card.id ? { ...item, ...span } : item));
    if (isTarget) items.splice(place.index, 0, moved);
    return { ...track, items };
  });
}
