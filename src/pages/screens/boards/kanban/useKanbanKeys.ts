import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { type CardFilter, getSectionCards } from '../../../data/cards/getSectionCards';
import { useSyncContext } from '../../../data/store/SyncContext';
import { announce } from '../../../kit/utils/announce';
import { useColumnKeys } from '../../../widgets/columns/useColumnKeys';
import type { BoardDrag } from '../useBoardDrag';

interface KanbanKeysOptions {
  /** The sections that are shown. */
  sections: readonly SectionRecord[];
  filter: CardFilter | undefined;
  isEditable: boolean;
  boardDrag: BoardDrag;
}

/**
 * The arrow keys move the focus between cards. Alt+arrow moves the focused card, together with the selection
 * if the card is part of it, or the section whose menu button has the focus.
 */
export function useKanbanKeys({ sections, filter, isEditable, boardDrag }: KanbanKeysOptions) {
  const { direction } = useI18n();
  const { read } = useSyncContext();
  const getCards = (sectionId: string) => getSectionCards(read(), sectionId, filter);

  const cardKeys = useColumnKeys<CardRecord>({
    groups: sections.map(({ id, name }) => ({ id, title: name })),
    groupedItems: { get: getCards },
    draggedItem: boardDrag.drag,
    isItemSortable: () => isEditable,
    moveItem(card, sourceId, { groupId, index }) {
      const cardIds = boardDrag.getMovingCardIds(card.id);
      // `index` counts the other selected cards too, but they move along.
      const cards = getCards(sourceId);
      const selectedAbove = cards.slice(0, cards.indexOf(card)).filter(({ id }) => cardIds.has(id));
      boardDrag.moveCards(cardIds, { groupId, index: index - selectedAbove.length });
    },
  });

  const moveSection = (event: KeyboardEvent) => {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    const target = event.target as Element;
    // In the title field, Alt+arrow moves the caret by a word on macOS.
    if (!step || !event.altKey || !target.matches('.ColumnFrame__head button')) return;
    event.preventDefault();
    const column = target.closest<HTMLElement>('[data-group-id]');
    const index = sections.findIndex(({ id }) => id === column?.dataset.groupId);
    const newIndex = index + (direction === 'rtl' ? -step : step);
    const [section, neighbour] = [sections[index], sections[newIndex]];
    if (!section || !neighbour || boardDrag.drag) return;
    flushSync(() => {
      cardKeys.forgetFocusRequest();
      boardDrag.moveSection(section.id, neighbour.id);
      announce(`${section.name}: ${newIndex + 1}`);
    });
    column?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  };

  return {
    ...cardKeys,
    onKeyDown(event: KeyboardEvent) {
      moveSection(event);
      cardKeys.onKeyDown(event);
    },
  };
}
