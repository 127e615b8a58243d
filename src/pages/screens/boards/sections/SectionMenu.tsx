/*
 * Offers sorting, moving and archiving for one section and carries out the choice. Sorting runs
 * straight from the menu, while the other actions go through `confirm` into `pending`, wait for an
 * answer in the dialog and run in `finish` after it has closed. The menu counts cards while
 * rendering, but the action reads the store again when it runs, so the two may differ if the board
 * changes in between.
 */
import { useAtomValue } from 'jotai';
import { ArrowDownAZ, Calendar, Clock, Tag, User } from 'lucide-react';
import { memo, type ReactNode, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { SectionStatus } from '../../../../model/enums/SectionStatus';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { getSectionCards } from '../../../data/cards/getSectionCards';
import { type CardComparator, SortBy } from '../../../data/cards/SortBy';
import { useSyncMoveCards } from '../../../data/cards/useSyncMoveCards';
import { useSyncSectionCardIds } from '../../../data/cards/useSyncSectionCardIds';
import { useSyncSortSection } from '../../../data/cards/useSyncSortSection';
import { useSyncUpdateCards } from '../../../data/cards/useSyncUpdateCards';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { useSyncUpdateSections } from '../../../data/sections/useSyncUpdateSections';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuSubMenu } from '../../../kit/menus/dropdown/DropdownMenuSubMenu';
import { MoreButton } from '../../../kit/menus/MoreButton';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { type SectionAction, SectionConfirmation } from './SectionConfirmation';

interface SectionMenuProps {
  model: SectionRecord;
  /** Disabling the button also closes its menu. */
  disabled: boolean;
}

/** The actions on a whole section. They include the cards that the board's filter hides. */
export const SectionMenu = memo(function SectionMenu({ model, disabled }: SectionMenuProps) {
  const menu = useContextMenu({ enabled: false });
  // Runs during the render. The `isOpen` check keeps it from asking for another update once the
  // menu is closed.
  if (disabled && menu.isOpen) menu.close();
  const run = useRunSectionAction(model.id);
  // Goes from null to an action without an answer, then to the same action with an answer, and
  // back to null. The answer hides the dialog but keeps it mounted, so its text stays until it has
  // closed.
  const [pending, setPending] = useState<{ action: SectionAction; answer?: 'yes' | 'no' } | null>(null);
  // Serves both the closed dialog and the unmount. Without a 'yes' it just clears the state, so
  // leaving the board with an open question changes nothing.
  const finish = () => {
    // The setter doesn't change `pending` in this call, so the next line still sees the answer.
    setPending(null);
    if (pending?.answer === 'yes') run(pending.action);
  };
  // The user may leave the board before the dialog has closed.
  useUnmount(finish);

  const confirm = (action: SectionAction) => {
    // The menu makes way before the dialog appears.
    menu.close();
    setPending({ action });
  };
  return (
    <>
      <MoreButton menu={menu} disabled={disabled} />
      {menu.renderMenu(<SectionMenuItems model={model} onSorted={menu.close} onAction={confirm} />)}
      {pending && (
        <SectionConfirmation
          action={pending.action}
          isVisible={!pending.answer}
          onDecline={() => setPending({ ...pending, answer: 'no' })}
          onAccept={() => setPending({ ...pending, answer: 'yes' })}
          // Archiving the section unmounts the dialog, so the action waits until it has closed.
          onLeave={finish}
        />
      )}
    </>
  );
});

/**
 * Returns the function that carries out a confirmed action. It calls `read()` at that moment
 * instead of subscribing, so the menu button doesn't re-render for changes to the cards.
 */
function useRunSectionAction(sectionId: string): (action: SectionAction) => void {
  const { read } = useSyncContext();
  const toasts = useMiniToastNotifications();
  const updateSections = useSyncUpdateSections();
  const updateCards = useSyncUpdateCards();
  const moveCards = useSyncMoveCards();
  return (action) => {
    if (action.type === 'archiveSection') {
      // Changes one field of the section and leaves the card records alone. It returns before the
      // toast at the end, which is for the two card actions.
      updateSections([{ id: sectionId, key: 'status', value: SectionStatus.ARCHIVED }]);
      return;
    }
    // Collected now, not when the question opened: if it said 5 cards and a sixth has arrived
    // since, all 6 are affected.
    const ids = getSectionCards(read(), sectionId).map(({ id }) => id);
    if (action.type === 'moveCards') {
      // Another member may have archived the target meanwhile, and the cards would vanish with it.
      if (read().section.get(action.target.id)?.status !== SectionStatus.ACTIVE) {
        // An ID that is no longer in the store ends up here too, because `undefined` isn't
        // `ACTIVE`. No card has been moved yet.
        toasts.set(errorNotification());
        return;
      }
      moveCards(ids, action.target.id);
    } else {
      // One call carries the updates of all cards: 3 IDs give a list of 3 updates.
      updateCards(ids.map((id) => ({ id, key: 'status', value: CardStatus.ARCHIVED })));
    }
    // The message ID follows the type, such as 'SectionMenu.toast.moveCards'.
    toasts.set(briefNotification('ACTION', <FormattedMessage id={`SectionMenu.toast.${action.type}`} />));
  };
}

interface SectionMenuItemsProps {
  model: SectionRecord;
  onSorted: () => void;
  onAction: (action: SectionAction) => void;
}

/**
 * Lives inside the menu, so these subscriptions are separate from the button's component. Sorting
 * calls `onSorted`, and the other items hand an action to `onAction` without changing data
 * themselves.
 */
function SectionMenuItems({ model: { id, boardId }, onSorted, onAction }: SectionMenuItemsProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const sortSection = useSyncSortSection();
  const { canArchiveCards } = useTeamBoardPermissions(useSyncQueryModelById('board', boardId));
  // Decides which items are enabled and travels with the action as the number in the question.
  const count = useSyncSectionCardIds(id).length;
  // With 0 cards, sorting, moving and archiving the cards are disabled, but the section itself can
  // be archived even without `canArchiveCards`. With 3 cards and no such permission, both archive
  // items are disabled, because archiving the section would take its cards along.
  const isEmpty = count === 0;
  // A section can't be its own target. On a board with a single section this is empty, which
  // disables the submenu.
  const otherSections = useSyncSectionsByBoard(boardId).filter((section) => section.id !== id);
  // The tags and the members below are needed to build comparators: `SortBy.tags` and
  // `SortBy.assignee` take the board's lists, while the other orders compare cards without them.
  const tags = useAtomValue(tagSelectors.byBoardId(boardId));
  const { sortedBoardMembers: members } = useSyncBoardSortedMembers(boardId);

  // `compare` decides the order and `key` goes to analytics alone, so changing a key changes the
  // statistics but not the sorting.
  const renderOrder = (key: string, compare: CardComparator, icon: ReactNode, label: string) => (
    <DropdownMenuItem
      icon={icon}
      onClick={() => {
        onSorted();
        analytics?.track('section_sorted', { extra_str1: id, extra_str2: key });
        sortSection({ sectionId: id, compare });
      }}
    >
      {label}
    </DropdownMenuItem>
  );
  return (
    <>
      <DropdownMenuSubMenu id="SORT_BY" label={formatMessage('SectionMenu.sortCards')} disabled={isEmpty}>
        {renderOrder('due_date', SortBy.dueDate, <Calendar aria-hidden />, formatMessage('_.tasks.dueDate'))}
        {renderOrder(
          'assignee',
          SortBy.assignee(members),
          <User aria-hidden />,
          formatMessage('_.filters.assignees'),
        )}
        {renderOrder('tag', SortBy.tags(tags), <Tag aria-hidden />, formatMessage('_.tags.title'))}
        {renderOrder(
          'creation',
          SortBy.creationDate,
          <Clock aria-hidden />,
          formatMessage('SectionMenu.sortBy.creationDate'),
        )}
        {renderOrder(
          'abc',
          SortBy.name,
          <ArrowDownAZ aria-hidden />,
          formatMessage('SectionMenu.sortBy.alphabetical'),
        )}
      </DropdownMenuSubMenu>
      <DropdownMenuSubMenu
        id="SECTION_LIST"
        label={formatMessage('SectionMenu.moveCards')}
        disabled={isEmpty || otherSections.length === 0}
      >
        {otherSections.map((target) => (
          <DropdownMenuItem key={target.id} onClick={() => onAction({ type: 'moveCards', target, count })}>
            <bdi data-private="lipsum">{target.name}</bdi>
          </DropdownMenuItem>
        ))}
      </DropdownMenuSubMenu>
      <DropdownMenuItem
        disabled={isEmpty || !canArchiveCards}
        onClick={() => onAction({ type: 'archiveCards', count })}
      >
        {formatMessage('SectionMenu.archiveCards')}
      </DropdownMenuItem>
      <DropdownMenuItem
        disabled={!isEmpty && !canArchiveCards}
        onClick={() => onAction({ type: 'archiveSection', count })}
      >
        {formatMessage('SectionMenu.archiveSection')}
      </DropdownMenuItem>
    </>
  );
}
