/*
 * Adapts the board's tag editor to several cards at once: it splits their tags into shared and
 * partial ones and passes both sets of the edited result to onSave.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { getSharedIds } from '../../../data/cardSelection/sharedCardValues';
import { useSyncTags } from '../../../data/tags/useSyncTags';
import { TeamsTagsTooltipContent } from '../../../widgets/boardTags/TeamsTagsTooltipContent';

interface CardMultiselectionTagPickerProps {
  boardId: string;
  cards: readonly CardRecord[];
  /** Receives the tags for all cards, and the tags that stay on only some of them. */
  onSave: (shared: ReadonlySet<string>, partial: ReadonlySet<string>) => void;
  onClose: () => void;
}

export function CardMultiselectionTagPicker({
  boardId,
  cards,
  onSave,
  onClose,
}: CardMultiselectionTagPickerProps) {
  // The operations are spread before the other props, so a prop that is named explicitly below
  // wins if both have the same name.
  const { sortedTagsList, ...operations } = useSyncTags(boardId);
  // With one card tagged red and green and another tagged red, red is shared and green is partial.
  const { shared, partial } = getSharedIds(cards, 'tags');
  return (
    <TeamsTagsTooltipContent
      {...operations}
      possibleTags={sortedTagsList}
      selectedTagsIds={shared}
      partiallySelectedTagsIds={partial}
      alternateListTitle={<FormattedMessage id="CardMultiselectionTagPicker.board-tags" />}
      onSelectedTagsIdsChange={onSave}
      onClose={onClose}
    />
  );
}
