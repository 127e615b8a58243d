/*
 * Shows a small menu of up to three pages with which the user excludes a suggestion, or things
 * related to it, from future suggestions. A task has one page, with the task and its list. A card
 * leads on to a page for its board, section and tags, and from there to a page of tags if it has
 * several. Each final choice closes the menu and passes a kind and its IDs to the shared
 * suggestions filter.
 */
import { useAtomValue } from 'jotai';
import { Check, ChevronLeft } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { ShownSuggestion } from '../../../data/myDay/myDaySuggestions';
import {
  type SuggestionFilterKind,
  useMyDaySuggestionsFilter,
} from '../../../data/myDay/useMyDaySuggestionsFilter';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { TagItem } from '../../../kit/chips/TagItem';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';

/**
 * Pages form a chain, and each one's back item names the page before it.
 */
type Page = 'MAIN_MENU' | 'TASK_MENU' | 'TAGS_MENU';

interface MyDaySuggestionActionModalProps {
  model: ShownSuggestion;
  onClose: () => void;
}

/** The choices not to suggest a task or card, or others like it, again. */
export function MyDaySuggestionActionModal({ model, onClose }: MyDaySuggestionActionModalProps) {
  const { formatMessage } = useI18n();
  const { referencedObjectId: id, parentId } = model;
  // Decides how `parentId` is read: as a section for a card, and as a category otherwise.
  const isCard = model.referencedObjectType === MyDayReferencedObjectType.VELMO_CARD;
  const { filteredTags, updateFilter } = useMyDaySuggestionsFilter();
  // Hooks can't be skipped, so for a task the two lookups get null in place of an ID.
  const card = useSyncQueryModelById('card', isCard ? id : null);
  const section = useSyncQueryModelById('section', isCard ? parentId : null);
  // A card leads to its board only through its section, so the tags depend on both lookups.
  const boardTags = useAtomValue(tagSelectors.byBoardId(section?.boardId));
  // The result keeps the order of the board's tags, not that of the card's, and is empty without a
  // card.
  const tags = boardTags.filter((tag) => card?.tags.includes(tag.id));
  // Starts with the card's tags that are not excluded yet: with tags a, b and c, of which b is
  // already filtered, a and c are ticked. It is computed on the first render only, so later
  // updates leave the user's ticks alone.
  const [selected, setSelected] = useState(() =>
    tags.map((tag) => tag.id).filter((tagId) => !filteredTags.includes(tagId)),
  );
  // Null means that no page was turned yet. It shows the main menu like 'MAIN_MENU' does, but the
  // effect below then leaves the focus alone. Going back sets 'MAIN_MENU', which does move it.
  const [page, setPage] = useState<Page | null>(null);
  const root = useRef<HTMLDivElement>(null);
  // The item that turned the page is gone, and the focus with it.
  useEffect(() => {
    if (page) root.current?.querySelector<HTMLElement>('[tabindex="0"]')?.focus();
  }, [page]);

  // Makes an item that excludes the given IDs. An empty list disables it, as happens to the board
  // choice while the section is unknown, and to the save item when no tag is ticked.
  const exclude = (
    text: MessageId,
    kind: SuggestionFilterKind,
    ids: readonly string[],
    withDivider = false,
  ) => (
    <DropdownMenuItem
      withDivider={withDivider}
      disabled={ids.length === 0}
      onClick={() => {
        onClose();
        updateFilter(kind, ids);
      }}
    >
      {formatMessage(text)}
    </DropdownMenuItem>
  );
  const turn = (text: MessageId, next: Page) => {
    // The message alone tells the direction: back gets a chevron in front, and the others get an
    // arrow to the next page.
    const isBack = text === '_.buttons.back';
    return (
      <DropdownMenuItem
        icon={isBack ? <ChevronLeft className="rtl-mirror-icon" aria-hidden /> : undefined}
        withArrow={!isBack}
        onClick={() => {
          // The new page puts another item under the pointer, which the second half of a double
          // click would activate.
          ignoreDoubleClick();
          setPage(next);
        }}
      >
        {formatMessage(text)}
      </DropdownMenuItem>
    );
  };

  // A new key replaces the whole element on each turn, so no item of the old page is reused, with
  // its focus or state, for one of the new page. A single tag is offered directly on the second
  // page; the third exists for two or more.
  return (
    <div key={page} ref={root}>
      {(page ?? 'MAIN_MENU') === 'MAIN_MENU' && (
        <>
          {exclude('MyDaySuggestionActionModal.doNotSuggestTask', isCard ? 'card' : 'task', [id])}
          {isCard
            ? turn('MyDaySuggestionActionModal.doNotSuggestTasks', 'TASK_MENU')
            : exclude('MyDaySuggestionActionModal.doNotSuggestList', 'category', [parentId])}
        </>
      )}
      {page === 'TASK_MENU' && (
        <>
          {turn('_.buttons.back', 'MAIN_MENU')}
          {exclude(
            'MyDaySuggestionActionModal.doNotSuggestBoard',
            'board',
            section ? [section.boardId] : [],
            true,
          )}
          {exclude('MyDaySuggestionActionModal.doNotSuggestSection', 'section', [parentId])}
          {tags.length === 1 &&
            exclude(
              'MyDaySuggestionActionModal.doNotSuggestTag',
              'tag',
              tags.map((tag) => tag.id),
            )}
          {tags.length > 1 && turn('MyDaySuggestionActionModal.doNotSuggestTags', 'TAGS_MENU')}
        </>
      )}
      {page === 'TAGS_MENU' && (
        <>
          {turn('_.buttons.back', 'TASK_MENU')}
          {tags.map((tag) => {
            const isSelected = selected.includes(tag.id);
            return (
              <DropdownMenuItem
                key={tag.id}
                aria-pressed={isSelected}
                accessory={isSelected && <Check className="u-small-icon" aria-hidden />}
                onClick={() =>
                  setSelected(
                    isSelected ? selected.filter((tagId) => tagId !== tag.id) : [...selected, tag.id],
                  )
                }
              >
                <TagItem tag={tag} />
              </DropdownMenuItem>
            );
          })}
          {exclude('_.buttons.save', 'tag', selected, true)}
        </>
      )}
    </div>
  );
}
