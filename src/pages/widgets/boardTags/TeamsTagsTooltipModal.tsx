import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncUpdateCards } from '../../data/cards/useSyncUpdateCards';
import { useSyncTags } from '../../data/tags/useSyncTags';
import { TagsDialog } from './TagsDialog';

interface TeamsTagsTooltipModalProps {
  isVisible: boolean;
  boardId: string | null;
  card: Pick<CardRecord, 'id' | 'tags'>;
  isEditable: boolean;
  onClose: () => void;
}

/** The tag picker for a single card; saving writes to the store. */
export function TeamsTagsTooltipModal({
  boardId,
  card,
  isEditable,
  ...dialogProps
}: TeamsTagsTooltipModalProps) {
  const { sortedTagsList, ...operations } = useSyncTags(boardId);
  const updateCards = useSyncUpdateCards();
  return (
    <TagsDialog
      {...dialogProps}
      {...operations}
      possibleTags={sortedTagsList}
      selectedTagsIds={card.tags}
      readonly={!isEditable}
      onSelectedTagsIdsChange={(ids) => updateCards([{ id: card.id, key: 'tags', value: [...ids] }])}
    />
  );
}
