/*
 * Turns a card record into the full set of props for the card pane. The outer component follows
 * the card to its section, board and space in the store and stops if a link is missing; the inner
 * one then gathers permissions, write handlers and the content of the right pane, and hands
 * everything to the `children` function. Whether the activity drawer is open belongs to the
 * caller, while the checklist suggestions can take over the same space. Much of the logic here
 * keeps those two from getting in each other's way.
 */
import { useAtom } from 'jotai';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { CardStatus } from '../../../model/enums/CardStatus';
import { WorkspaceTypeT } from '../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { commentedCardState } from '../../data/cards/commentedCardState';
import { useSyncMoveCards } from '../../data/cards/useSyncMoveCards';
import { useSyncUpdateCardDates } from '../../data/cards/useSyncUpdateCardDates';
import { useSyncUpdateCards } from '../../data/cards/useSyncUpdateCards';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { hasCardCheckboxes } from '../../data/workspaces/hasCardCheckboxes';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useCommentDraft } from '../activity/comment/useCommentDraft';
import { useChecklistSuggestions } from '../ai/useChecklistSuggestions';
import { useAssignCard } from '../assignees/useAssignCard';
import { useCardDates } from '../cardDates/useCardDates';
import { useCheckCard } from '../cards/useCheckCard';
import { TaskItemDoneStatusButton } from '../taskPane/TaskItemDoneStatusButton';
import { TimeTrackerIndicator } from '../timeTracking/TimeTrackerIndicator';
import { CardActivityDrawer } from './CardActivityDrawer';
import type { CardEditPaneProps } from './CardEditPane';
import { CardExtraContent } from './CardExtraContent';
import { useCardCustomFields } from './fields/CardEditPaneCustomFields';
import { CardActivityButton } from './header/CardActivityButton';
import { CardBreadcrumbs } from './header/CardBreadcrumbs';
import { CardEditPaneMenu } from './header/CardEditPaneMenu';
import { useMoveCardToAnotherBoard } from './useMoveCardToAnotherBoard';

/**
 * The dynamic import keeps the drawer's code out of the main bundle. The pane asks for it with
 * `suggestions.active` and renders nothing in its place until the module is there.
 */
const suggestionsModule = new LazyModule(() => import('./ChecklistSuggestionsDrawer'));

/**
 * `selectedTaskActivityId` and `toggleCardActivityDrawer` must work on the same state. The
 * connector can only toggle, not set, so it reads the flag first to know which way a call will go.
 */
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
  /**
   * Receives the finished props and returns the pane. Props that depend on the surroundings, such
   * as `closeModal`, aren't filled in here, so the caller adds them.
   */
  children: (props: CardEditPaneProps) => ReactNode;
}

/** Supplies the props of `CardEditPane` for a card in the store. Renders nothing if its board is unknown. */
export function CardEditPaneCardRecordConnector(props: CardRecordConnectorProps) {
  const { id: cardId, sectionId, status } = props.card;
  const section = useSyncQueryModelById('section', sectionId);
  // The section's board wins over the prop. With a section on board "a" and a prop of "b" the
  // result is "a"; "b" counts only when the section isn't found.
  const boardId = section?.boardId ?? props.boardId ?? null;
  const board = useSyncQueryModelById('board', boardId);
  const spaceId = board?.spaceId ?? null;
  const space = useSyncQueryModelById('space', spaceId);
  // Holds the name of the first missing link, or false if the card can be shown. An archived card
  // without a section passes as long as its board and space are found. An active card in the same
  // position gives 'section', even if the `boardId` prop led to a board.
  const missing =
    (!section && status !== CardStatus.ARCHIVED && 'section') || (!board && 'board') || (!space && 'space');

  // Logging sits in an effect so that rendering again with the same values doesn't report the same
  // gap again. It also has to stand above the early return, since hooks must run in the same order
  // on every render.
  useEffect(() => {
    if (!missing) return;
    VelmoErrorReporter.addBreadcrumb({ data: { cardId, sectionId, boardId, spaceId } });
    logError(`CardEditPaneCardRecordConnector: missing info - Missing ${missing}`);
  }, [missing, cardId, sectionId, boardId, spaceId]);

  // The last two tests add no case at run time, because `missing` already covers them. They show
  // the type checker that both records exist.
  if (missing || !board || !space) return null;
  // The key saves unwritten text to the card that it was typed into.
  return <Connector key={cardId} {...props} board={board} space={space} />;
}

/**
 * Separate from the outer component so that its hooks can rely on a board and a space that exist.
 * Its state and refs belong to a single card, because the key remounts it when the card changes.
 */
function Connector({
  card,
  board,
  space,
  analyticsSource,
  selectedTaskActivityId: isActivityOpen,
  toggleCardActivityDrawer,
  deselectCard,
  onRemoveFromMyDay,
  children,
}: CardRecordConnectorProps & { board: BoardRecord; space: SpaceRecord }) {
  const { id, sectionId } = card;
  const analytics = useAnalytics();
  const track = (eventName: string, extras?: object) =>
    analytics?.track(eventName, { extra_str1: id, ...extras });
  const permissions = useTeamBoardPermissions(board);
  const { canEditCards, canArchiveCards } = permissions;
  const isArchived = card.status === CardStatus.ARCHIVED;
  // An archived card is read-only even for someone who may edit cards. The right to archive is
  // passed to the menu separately.
  const isEditable = canEditCards && !isArchived;
  // In a space without checkboxes the done button is left out and the title is drawn as unchecked,
  // even if `card.isChecked` is true.
  const hasCheckbox = hasCardCheckboxes(space);
  // A family space turns time tracking off whatever the permission says. For an archived card the
  // menu also loses its timesheet, while the indicator in the header remains.
  const canTrackTime = permissions.canTrackTime && space.spaceType !== WorkspaceTypeT.Family;
  // Kept here because the drag is noticed inside `CardExtraContent` but shown by the pane over its
  // whole main area.
  const [isFilesDragOver, setIsFilesDragOver] = useState(false);

  const close = useStableCallback(deselectCard);
  const updateCards = useSyncUpdateCards();
  const updateDates = useSyncUpdateCardDates();
  const moveCards = useSyncMoveCards();
  const moveToAnotherBoard = useMoveCardToAnotherBoard(id, close);
  const assign = useAssignCard(id);
  const check = useCheckCard(id, analyticsSource, 'card_icon');
  const dates = useCardDates(card);
  const customFields = useCardCustomFields(board.id);
  const saveText = useSyncSaveText('card', id);

  // A mention count of 0, null or undefined counts as read. With no unread activity but 2 unread
  // mentions, the result is true.
  const isUnread = !!card.hasUnreadActivity || !!card.unreadChatMentionCount;
  const suggestions = useChecklistSuggestions({ cardId: id });
  const suggestionsDrawer = useLazyModule(suggestionsModule, suggestions.active);
  // What is visible, as opposed to what the caller has open. With the drawer open and suggestions
  // active this is false, yet `rightPaneOpen` stays true because the suggestions fill the space.
  const isActivityShown = isActivityOpen && !suggestions.active;
  // A card that only happens to open with its activity must not put the caret into the comment field.
  const [commentedId, setCommentedId] = useAtom(commentedCardState);
  // The effect does nothing but clean up. The atom outlives this component, so a leftover ID would
  // focus the comment field the next time the card opens. It is cleared only if it still names
  // this card: when "a" unmounts after "b" has been set, "b" stays.
  useEffect(() => () => setCommentedId((current) => (current === id ? null : current)), [id, setCommentedId]);
  const toggleActivity = useStableCallback(() => {
    // The suggestions are shown in the place of the activity, which may still be open behind them.
    suggestions.dismiss();
    // `suggestions.active` is still the value from the last render, so the dismissal above doesn't
    // change this test. If the drawer is open behind the suggestions, dismissing them is enough to
    // reveal it, and a toggle would close it instead.
    if (suggestions.active && isActivityOpen) return;
    // `isActivityOpen` is the state before the toggle, so closing the drawer sends no event.
    if (!isActivityOpen) track('card_activity_opened', { extra_str2: 'card_view' });
    toggleCardActivityDrawer();
  });
  // The pane has the drawer's width from the start. Otherwise, it would grow as soon as it has appeared.
  const draft = useCommentDraft(id);
  // Decided once, on mount. A closed drawer is due to open for unread activity, or for a saved
  // comment draft unless the card is archived, since commenting is off there. An archived card
  // with only a draft gives false; with unread activity it gives true.
  const [isActivityOpening, setIsActivityOpening] = useState(
    () => !isActivityOpen && (isUnread || (!isArchived && draft.content !== null)),
  );
  // Setting state while rendering makes React start this render over at once, and the condition is
  // false the second time, so it can't loop. Without the reset, `rightPaneOpen` would stay true
  // after the user closes the drawer.
  if (isActivityOpening && isActivityOpen) setIsActivityOpening(false);
  // Keeps the value from the first render, as `useRef` ignores its argument later on.
  const shouldOpenActivity = useRef(isActivityOpening);
  // Opens the drawer after mounting. The ref is cleared on the first run, because a second toggle
  // would close the drawer again if the effect ran once more. This path goes through
  // `toggleActivity`, so it sends the opening event just as a click does.
  useEffect(() => {
    if (shouldOpenActivity.current) toggleActivity();
    shouldOpenActivity.current = false;
  }, [toggleActivity]);

  return children({
    cardId: id,
    isEditable,
    isFilesDragOver,
    breadcrumbs: <CardBreadcrumbs boardId={board.id} sectionId={sectionId} />,
    headerButtons: (
      <>
        <div className="CardEditPane__steadyButtons">
          {hasCheckbox && (
            <TaskItemDoneStatusButton
              isChecked={card.isChecked}
              disabled={!isEditable}
              onClick={() => check(!card.isChecked)}
            />
          )}
          <CardActivityButton
            isOpen={isActivityShown}
            hasUnreadActivity={card.hasUnreadActivity}
            mentionCount={card.unreadChatMentionCount}
            onClick={() => {
              // Set only on a click. The automatic opening calls `toggleActivity` alone, which is
              // why it leaves `isCommentFocused` false.
              setCommentedId(id);
              toggleActivity();
            }}
          />
        </div>
        {canTrackTime && <TimeTrackerIndicator cardId={id} />}
        <CardEditPaneMenu
          cardId={id}
          board={board}
          hasTimesheet={canTrackTime && !isArchived}
          isArchived={isArchived}
          isEditable={isEditable}
          canArchive={canArchiveCards}
          onArchived={close}
          onRemoveFromMyDay={onRemoveFromMyDay}
        />
      </>
    ),
    titleData: {
      title: card.name,
      isChecked: hasCheckbox && card.isChecked,
      updateTime: card.nameUpdateTime,
      // The title and the note share one saver bound to this card and differ only in the field
      // name. The remaining arguments are passed on unchanged.
      setTitle: (...text) => saveText('name', ...text),
      onChange: () => track('investigate_title_change_connector'),
      onEdited: () => track('renamed_card'),
      onFirstClick: () => track('tapped_edit_title'),
    },
    assigneeData: { boardId: board.id, owners: card.owners, onChange: assign },
    dueDateData: { ...dates, sectionId, onChange: (next) => updateDates(id, next) },
    moveSectionData: {
      sectionId,
      onChange(targetId) {
        moveCards([id], targetId);
        track('card_section_changed', { extra_str2: 'full_card_view', extra_str3: targetId });
      },
      onMoveToAnotherBoard: moveToAnotherBoard,
    },
    tagsData: {
      boardId: board.id,
      selectedTags: card.tags,
      onChange: (value) => updateCards([{ id, key: 'tags', value }]),
    },
    customFieldsData: { customFields, card },
    noteData: {
      note: card.note ?? '',
      updateTime: card.noteUpdateTime,
      setNote: (...text) => saveText('note', ...text),
      onEdited: () => track('changed_card_note', { extra_str3: 'existing_card' }),
    },
    extraContent: (
      <CardExtraContent
        cardId={id}
        sectionId={sectionId}
        readonly={!isEditable}
        setIsFilesDragOver={setIsFilesDragOver}
      />
    ),
    rightPaneOpen: isActivityOpen || isActivityOpening || suggestions.active,
    rightPane: (
      <>
        <CardActivityDrawer
          cardId={id}
          boardId={board.id}
          isVisible={isActivityShown}
          canComment={!isArchived}
          isCommentFocused={commentedId === id}
          isUnread={isUnread && !isArchived}
          onClose={close}
        />
        {suggestionsDrawer && suggestions.activeChecklistId && (
          <suggestionsDrawer.ChecklistSuggestionsDrawer
            key={suggestions.activeChecklistId}
            cardId={id}
            checklistId={suggestions.activeChecklistId}
            spaceId={space.id}
            close={suggestions.dismiss}
          />
        )}
      </>
    ),
  });
}
