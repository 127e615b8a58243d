import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { announce } from '../../../kit/utils/announce';
import { usePendingRequest } from '../../../widgets/boardCalendar/usePendingRequest';
import { fromDayNumber } from './timelineDays';
import type { TrackLayout, TrackType } from './timelineTracks';
import type { useTimelineWrites } from './useTimelineWrites';

/** Names a bar, or the card whose first bar is meant. */
interface BarRequest {
  readonly key?: string;
  readonly cardId?: string;
}

interface TimelineKeysOptions {
  layout: readonly TrackLayout[];
  type: TrackType;
  body: RefObject<HTMLElement | null>;
  isEditable: boolean;
  writes: ReturnType<typeof useTimelineWrites>;
  /** Makes the bar part of what is rendered. */
  onFocusedKeyChange: (key: string) => void;
}

/**
 * The up and down arrow keys move the focus between bars. With Alt, the left and right keys move the bar by a day,
 * with Shift too they change its due date, and the up and down keys move it to another row or section.
 */
export function useTimelineKeys({
  layout,
  type,
  body,
  isEditable,
  writes,
  onFocusedKeyChange,
}: TimelineKeysOptions) {
  const { direction, formatDate } = useI18n();
  /** The bar to focus as soon as it is rendered. */
  const [request, setRequest] = usePendingRequest<BarRequest>();
  const handled = useRef<BarRequest>(null);

  useLayoutEffect(() => {
    if (!request || handled.current === request) return;
    const item = layout
      .flatMap(({ track }) => track.items)
      .find(({ key, card }) =>
        request.key === undefined ? card.id === request.cardId : key === request.key,
      );
    if (!item) return;
    const bar = body.current?.querySelector<HTMLElement>(`[data-bar="${CSS.escape(item.key)}"]`);
    if (!bar) {
      onFocusedKeyChange(item.key);
      return;
    }
    handled.current = request;
    const place = request.key === undefined ? 'center' : 'nearest';
    bar.scrollIntoView({ block: place, inline: place });
    bar.querySelector<HTMLElement>('[data-row-focus]')?.focus({ preventScroll: true });
  });
  const moveFocus = (key: string) => setRequest({ key });

  const onKeyDown = (event: KeyboardEvent) => {
    const { key, altKey, shiftKey } = event;
    const isVertical = key === 'ArrowUp' || key === 'ArrowDown';
    const isHorizontal = key === 'ArrowLeft' || key === 'ArrowRight';
    if (!(isVertical || (isHorizontal && altKey)) || event.defaultPrevented || event.ctrlKey || event.metaKey)
      return;
    const barKey = (event.target as Element).closest<HTMLElement>('[data-bar]')?.dataset.bar;
    const bars = layout.flatMap(({ track }, trackIndex) =>
      track.items.map((item, index) => ({ item, index, track, trackIndex })),
    );
    const position = bars.findIndex(({ item }) => item.key === barKey);
    const bar = bars[position];
    if (!bar) return;
    event.preventDefault();
    const step = key === 'ArrowUp' || key === 'ArrowLeft' ? -1 : 1;
    if (!altKey) {
      const next = bars[position + step];
      if (next) moveFocus(next.item.key);
      return;
    }
    if (!isEditable) return;
    const { item, index, track, trackIndex } = bar;
    if (isHorizontal) {
      const days = direction === 'rtl' ? -step : step;
      const first = shiftKey ? item.first : item.first + days;
      const last = Math.max(item.last + days, first);
      if (shiftKey) writes.setSpan(item.card, { first, last });
      else writes.moveDays(item.card, days);
      announce([first, last].map((day) => formatDate(fromDayNumber(day), { hasTime: false })).join(' – '));
    } else if (type === 'sections') {
      const isInTrack = index + step >= 0 && index + step < track.items.length;
      const target = isInTrack ? track : layout[trackIndex + step]?.track;
      if (!target) return;
      const place = isInTrack ? index + step : step > 0 ? 0 : target.items.length;
      writes.setPlace(item.card, { trackId: target.id, index: place });
      announce(`${target.title}: ${place + 1}`);
    }
    moveFocus(item.key);
  };
  return {
    onKeyDown,
    /** Moves the focus to the first bar of a card, if it has one. */
    focusCard(cardId: string) {
      const bar = layout.flatMap(({ track }) => track.items).find(({ card }) => card.id === cardId);
      if (bar) moveFocus(bar.key);
    },
    /** Scrolls to the first bar of a card that has just been created, and focuses it. */
    reveal: (cardId: string) => setRequest({ cardId }),
  };
}
