import type { CardRecord } from '../../../model/records/CardRecord';
import { AssigneesDialog } from './AssigneesDialog';
import { useAssignCard } from './useAssignCard';

interface CardAssigneeManagerModalProps {
  isVisible: boolean;
  boardId: string | null;
  card: Pick<CardRecord, 'id' | 'owners'>;
  onClose: () => void;
}

/** The assignee picker for a single card; saving writes to the store. */
export function CardAssigneeManagerModal({ card, ...dialogProps }: CardAssigneeManagerModalProps) {
  return <AssigneesDialog {...dialogProps} owners={card.owners} onChange={useAssignCard(card.id)} />;
}
