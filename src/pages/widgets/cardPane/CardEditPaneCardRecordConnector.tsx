import type { ReactNode } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncUpdateCards } from '../../data/cards/useSyncUpdateCards';
import type { CardEditPaneProps } from './CardEditPane';

export interface CardRecordConnectorProps {
  card: CardRecord;
  /** The board to use if the card's section is not in the store, as for an archived card. */
  boardId?: string | null | undefined;
  analyticsSource: 'board' | 'my_day' | 'my_calendar' | 'next_7_days' | 'all_my_tasks' | 'custom_view';
  /** Whether the activity drawer is open. */
  selectedTaskActivityId: boolean;
  toggleCardActivityDrawer: () => void;
  /** Closes the pane. */
  deselectCard: () => void;
  onRemoveFromMyDay?: (() => void) | undefined;
  children: (props: CardEditPaneProps) => ReactNode;
}

/** Supplies the props of `CardEditPane` for a card in the store. */
export function CardEditPaneCardRecordConnector({ card, children }: CardRecordConnectorProps) {
  const { id } = card;
  const updateCards = useSyncUpdateCards();
  return children({
    isEditable: true,
    breadcrumbs: null,
    titleData: { title: card.name, setTitle: (value) => updateCards([{ id, key: 'name', value }]) },
    noteData: { note: card.note ?? '', setNote: (value) => updateCards([{ id, key: 'note', value }]) },
  });
}
