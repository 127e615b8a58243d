/*
 * Resolves a card's tag IDs to coloured chips on a button and opens a dialog for choosing among
 * the tags and editing them. The tag list and the operations on it come from `useSyncTags`, and
 * the operations are handed to the dialog unchanged. Selection is controlled by the parent: the
 * dialog reports new IDs through `onChange`, and the chips change once `selectedTags` does.
 */
import { Hash, Plus } from 'lucide-react';
import { memo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncTags } from '../../../data/tags/useSyncTags';
import { CardButton } from '../../../kit/buttons/tools/CardButton';
import { TagItem } from '../../../kit/chips/TagItem';
import { TagsDialog } from '../../boardTags/TagsDialog';
import type { BoardTag } from '../../boardTags/tagSelection';
import './CardEditPaneTags.css';

export interface CardTagsData {
  /** The board whose tags the picker offers, creates and edits. */
  boardId: string | null;
  /**
   * Null and undefined both mean that no tag is selected.
   */
  selectedTags: readonly string[] | null | undefined;
  /** The tags to look the IDs up in. Defaults to the board's tags. */
  possibleTags?: readonly BoardTag[] | undefined;
  onChange?: ((tagIds: readonly string[]) => void) | undefined;
}

interface CardEditPaneTagsProps extends CardTagsData {
  readonly?: boolean | undefined;
  /** If false, the button always reads "Tags". */
  showTags?: boolean | undefined;
  onClick?: (() => void) | undefined;
  /** Called when the picker closes. */
  onClose?: (() => void) | undefined;
}

/** Shows a card's tags and opens their picker. */
export const CardEditPaneTags = memo(function CardEditPaneTags({
  boardId,
  selectedTags,
  possibleTags,
  readonly = false,
  showTags = true,
  onChange,
  onClick,
  onClose,
}: CardEditPaneTagsProps) {
  const text = useI18n().formatMessage('_.tags.title');
  // Everything except the sorted list is passed on to the dialog, so the names this hook returns
  // have to match the dialog's props.
  const { sortedTagsList, ...operations } = useSyncTags(boardId);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // One list serves both the chips and the picker, so a chip on the button can also be found in
  // the dialog.
  const allTags = possibleTags ?? sortedTagsList;
  // The chips follow the order of `allTags`, not the order of selection: with tags a, b, c and the
  // selection c, a, the button shows a, c. Selected IDs that aren't in the list are skipped.
  // Hiding the tags empties just this list, while the dialog still receives the real selection.
  const tags = showTags ? allTags.filter(({ id }) => selectedTags?.includes(id)) : [];
  const isEmpty = tags.length === 0;
  return (
    <>
      <CardButton
        ref={button}
        disabled={readonly}
        isEmptyState={isEmpty}
        icon={isEmpty && <Hash aria-hidden />}
        onClick={() => {
          onClick?.();
          setIsOpen(true);
        }}
      >
        {isEmpty ? (
          text
        ) : (
          <span className="CardEditPaneTags">
            <span className="u-visually-hidden">{text}</span>
            {tags.map(({ id, name, color }) => (
              <TagItem key={id} tag={{ name, color: color || null }} />
            ))}
            {!readonly && <Plus className="CardEditPaneTags__add" aria-hidden />}
          </span>
        )}
      </CardButton>
      <TagsDialog
        {...operations}
        isVisible={isOpen}
        fromRef={button}
        readonly={readonly}
        possibleTags={allTags}
        selectedTagsIds={selectedTags ?? undefined}
        onSelectedTagsIdsChange={(ids) => onChange?.([...ids])}
        onClose={() => {
          setIsOpen(false);
          onClose?.();
        }}
      />
    </>
  );
});
