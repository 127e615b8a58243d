import { addDays, addYears, endOfMonth, startOfMonth } from 'date-fns';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { type DaySpan, doSpansOverlap, fromDayNumber, toDayNumber } from './timelineDays';

export type TrackType = 'sections' | 'people' | 'tags';

/** The bar of a card. A card with two assignees has a bar in the track of each. */
export interface TimelineItem extends DaySpan {
  readonly key: string;
  readonly card: CardRecord;
}

export interface TimelineTrack {
  readonly id: string;
  readonly title: string;
  /** Each item has a row of its own. */
  readonly items: readonly TimelineItem[];
}

/** Bars further away than this many years are left out. A card can be due in the year 9999. */
const MAX_YEARS = 30;
const DAYS_BEFORE = 90;
const DAYS_AFTER = 365;

/** Returns the days from the start date to the due date, or only the due date. */
export function getCardSpan({ startDate, dueDate }: CardRecord): DaySpan | null {
  if (!dueDate) return null;
  const due = toDayNumber(cardDueDateFromString(dueDate).date);
  const start = startDate ? toDayNumber(cardDueDateFromString(startDate).date) : due;
  // Cards that were stored by older versions may start after their due date.
  return Number.isNaN(due + start) ? null : { first: Math.min(start, due), last: due };
}

/** Returns the days that the timeline can scroll to: whole months around today and all bars. */
export function getTimelineRange(spans: readonly DaySpan[], today: number): DaySpan {
  const date = fromDayNumber(today);
  const limits = {
    first: toDayNumber(addYears(date, -MAX_YEARS)),
    last: toDayNumber(addYears(date, MAX_YEARS)),
  };
  let { first, last } = { first: today, last: today };
  for (const span of spans) {
    first = Math.min(first, span.first);
    last = Math.max(last, span.last);
  }
  return {
    first: toDayNumber(startOfMonth(addDays(fromDayNumber(Math.max(first, limits.first)), -DAYS_BEFORE))),
    last: toDayNumber(endOfMonth(addDays(fromDayNumber(Math.min(last, limits.last)), DAYS_AFTER))),
  };
}

interface TracksOptions {
  type: TrackType;
  /** The tracks in display order. For people and tags, the last one is for cards that have none. */
  tracks: readonly Pick<TimelineTrack, 'id' | 'title'>[];
  /** In the order of the sections. */
  cards: readonly CardRecord[];
  spans: ReadonlyMap<string, DaySpan>;
  range: DaySpan;
}

/** Assigns the bars to the tracks. Assignees and tags that the board no longer has don't count. */
export function createTracks({ type, tracks, cards, spans, range }: TracksOptions): TimelineTrack[] {
  const itemsByTrack = new Map(tracks.map(({ id }) => [id, [] as TimelineItem[]]));
  const noneId = tracks.at(-1)?.id ?? '';
  const ordered =
    type === 'tags' ? cards.toSorted((a, b) => Positioning2.comparePositions(a.position, b.position)) : cards;
  for (const card of ordered) {
    const span = spans.get(card.id);
    if (!span || !doSpansOverlap(span, range)) continue;
    const own = { sections: [card.sectionId], people: card.owners, tags: card.tags }[type];
    const known = own.filter((id) => itemsByTrack.has(id));
    for (const trackId of known.length > 0 || type === 'sections' ? known : [noneId]) {
      const key = type === 'sections' ? card.id : `${card.id}::${trackId}`;
      itemsByTrack.get(trackId)?.push({ key, card, ...span });
    }
  }
  return tracks.map(({ id, title }) => ({ id, title, items: itemsByTrack.get(id) ?? [] }));
}

/** In pixels. */
export const ROW_HEIGHT = 24;
const TRACK_PADDING = 8;
const MIN_ROWS = 2;

export interface TrackLayout {
  readonly track: TimelineTrack;
  readonly top: number;
  readonly bottom: number;
}

/** The first row of a track holds its title. */
export function layoutTracks(tracks: readonly TimelineTrack[]): TrackLayout[] {
  let bottom = 0;
  return tracks.map((track) => {
    const top = bottom;
    bottom += 2 * TRACK_PADDING + ROW_HEIGHT * Math.max(MIN_ROWS, track.items.length + 1);
    return { track, top, bottom };
  });
}

export const getRowTop = ({ top }: TrackLayout, index: number): number =>
  top + TRACK_PADDING + ROW_HEIGHT * (index + 1);

/** The inverse of `getRowTop`. The result is -1 for the title, and can be greater than the last index. */
export const getRowAt = ({ top }: TrackLayout, y: number): number =>
  Math.floor((y - top - TRACK_PADDING) / ROW_HEIGHT) - 1;
