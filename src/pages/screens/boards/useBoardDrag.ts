import type { DragStartEvent } from '@dnd-kit/core';
import { useStore } from 'jotai';
import { useState } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { selectionAtom } from '../../data/cardSelection/cardSelectionAtoms';
import type { CardFilter } from '../../data/cards/getSectionCards';
import { useSyncRepositionCards } from '../../data/cards/useSyncRepositionCards';
import { useSyncRepositionSection } from '../../data/sections/useSyncRepositionSection';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ColumnPlace } from '../../widgets/columns/MultiColumnGroup';

export interface CardDrag {
  readonly type: 'card';
  /** The card that was picked up. */
  readonly id: string;
  /** The picked card, followed by the other selected cards if it is selected itself. */
  readonly cardIds: ReadonlySet<string>;
  /** Null while the pointer is not over the board. A drop then changes nothing. */
  readonly place: ColumnPlace | null;
}

export interface SectionDrag {
  readonly type: 'section';
  readonly id: string;
  /** The section whose place the dragged one would take. */
  readonly overId: string | null;
}

interface BoardDragOptions {
  /** All sections of the board, including those that the filter hides. */
  allSections: readonly SectionRecord[];
  filter: CardFilter | undefined;
  isEditable: boolean;
}

/**
 * Tracks what is being dragged on a board, and writes the drop. The drag holds only IDs and a target, so
 * other members' changes keep appearing, and the drop is computed from the records as they are by then.
 */
export function useBoardDrag({ allSections, filter, isEditable }: BoardDragOptions) {
  const analytics = useAnalytics();
  const atoms = useStore();
  const { read } = useSyncContext();
  const repositionCards = useSyncRepositionCards();
  const moveSection = useSyncRepositionSection(allSections);
  const [drag, setDrag] = useState<CardDrag | SectionDrag | null>(null);
  if (drag && !isEditable) setDrag(null);

  const getMovingCardIds = useStableCallback((cardId: string): ReadonlySet<string> => {
    const selection = atoms.get(selectionAtom);
    if (!selection.has(cardId)) return new Set([cardId]);
    // The selection keeps cards that have since been archived or moved to another board.
    const { card } = read();
    const isOnBoard = (id: string) =>
      card.get(id)?.status === CardStatus.ACTIVE &&
      allSections.some((section) => section.id === card.get(id)?.sectionId);
    return new Set([cardId, ...[...selection].filter(isOnBoard)]);
  });
  const moveCards = useStableCallback((cardIds: ReadonlySet<string>, { groupId, index }: ColumnPlace) => {
    repositionCards({ cardIds: [...cardIds], sectionId: groupId, index, filter });
    for (const id of cardIds) {
      analytics?.track('card_section_changed', {
        extra_str1: id,
        extra_str2: 'board_dnd',
        extra_str3: groupId,
      });
    }
  });

  const onDragStart = useStableCallback(({ active }: DragStartEvent) => {
    const id = String(active.id);
    setDrag(
      allSections.some((section) => section.id === id)
        ? { type: 'section', id, overId: null }
        : { type: 'card', id, cardIds: getMovingCardIds(id), place: null },
    );
  });
  const onCardOver = (place: ColumnPlace | null) => {
    if (drag?.type !== 'card') return;
    if (place?.groupId === drag.place?.groupId && place?.index === drag.place?.index) return;
    setDrag((current) => current && { ...current, place });
  };
  const onSectionOver = (overId: string | null) => {
    if (drag?.type === 'section' && overId !== drag.overId)
      setDrag((current) => current && { ...current, overId });
  };
  const onDragEnd = useStableCallback(() => {
    setDrag(null);
    if (drag?.type === 'card' && drag.place) {
      analytics?.track('drag_dropped_card');
      moveCards(drag.cardIds, drag.place);
    } else if (drag?.type === 'section' && drag.overId) {
      analytics?.track('drag_dropped_section');
      moveSection(drag.id, drag.overId);
    }
  });
  const onDragCancel = useStableCallback(() => setDrag(null));

  return {
    drag,
    dndHandlers: { onDragStart, onDragEnd, onDragCancel },
    onCardOver,
    onSectionOver,
    getMovingCardIds,
    moveCards,
    moveSection,
  };
}

export type BoardDrag = ReturnType<typeof useBoardDrag>;
