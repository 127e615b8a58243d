/*
 * Shows the chosen tags as colour swatches on a toolbar button and opens the dialog that changes
 * them. The parent holds the chosen IDs, while the tags and the operations on them come from the
 * board's store.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncTags } from '../../../data/tags/useSyncTags';
import { TagsDialog } from '../../boardTags/TagsDialog';
import { SmartTypeTool } from '../SmartTypeTool';
import { TagSwatches } from '../TagSwatches';
import { useToolDialog } from '../useToolDialog';

interface TagsItemProps {
  boardId: string;
  tags: readonly string[];
  onChange: (tagIds: readonly string[]) => void;
  onReturnFocus: () => void;
}

/** Shows and changes the tags of the next card. */
export function TagsItem({ boardId, tags, onChange, onReturnFocus }: TagsItemProps) {
  const { formatMessage } = useI18n();
  const { sortedTagsList, ...operations } = useSyncTags(boardId);
  const { open, dialog } = useToolDialog(onReturnFocus);
  // Filtering the board's list gives its sort order rather than the order of choosing. An ID
  // without a tag on the board is not shown, though it stays in `tags`.
  const chosen = sortedTagsList.filter(({ id }) => tags.includes(id));
  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={<TagSwatches tags={chosen} />}
        label={formatMessage('_.tags.title')}
        value={chosen.map(({ name }) => name || `(${formatMessage('_.noTitle')})`).join(', ')}
        isValueHidden
        onClick={open}
      />
      <TagsDialog
        {...dialog}
        {...operations}
        possibleTags={sortedTagsList}
        selectedTagsIds={tags}
        onSelectedTagsIdsChange={(ids) => onChange([...ids])}
      />
    </>
  );
}
