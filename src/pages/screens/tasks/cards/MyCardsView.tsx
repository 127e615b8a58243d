/*
 * Assembles the page from a toolbar, the columns and the modal of the opened card.
 * useFilteredCards narrows the incoming cards once, and its result goes to both the columns and
 * the toolbar, so clearing completed cards touches only those that pass the filters. The filter
 * function goes on to the columns as well, where new cards are tested against it. The opened card
 * is looked up in the store and not in the filtered items, so a filter that hides it does not
 * close it.
 */
import { Ellipsis } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useUserId } from '../../../auth/useUserId';
import { canCustomPermission } from '../../../data/boards/boardPermissions';
import { createCardFilter } from '../../../data/filters/createCardFilter';
import { useMulticolumnCardsFilter } from '../../../data/filters/useMulticolumnCardsFilter';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { ResetFiltersButton } from '../../../kit/buttons/tools/ResetFiltersButton';
import { useAnnounceResults } from '../../../kit/hooks/useDelayedAnnouncement';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useTaskRouter } from '../../../navigation/routes/useTaskRouter';
import { OpenedCardModal } from '../../../widgets/cardPane/OpenedCardModal';
import { ClearCompletedCards } from '../../../widgets/toolbar/ClearCompletedCards';
import { TasksToolBarExtra, TasksToolBarFrame } from '../../../widgets/toolbar/TasksToolBarFrame';
import { TasksToolBarMenu } from '../../../widgets/toolbar/TasksToolBarMenu';
import { useObserveToolbarSize } from '../../../widgets/toolbar/useObserveToolbarSize';
import { TasksLayout } from '../../../widgets/viewLayout/TasksLayout';
import type { TimeColumns } from '../columns/MulticolumnTasksByTime';
import type { EntityRouteProps } from '../entityType/EntityTypeRoute';
import { MoreMenuCards } from './MoreMenuCards';
import { MulticolumnCards } from './MulticolumnCards';
import { TasksToolBarMulticolumnCardsFilters } from './TasksToolBarMulticolumnCardsFilters';
import { useBoardOfCard } from './useBoardOfCard';

interface ToolBarProps extends EntityRouteProps {
  /** The cards that pass the filters. */
  cards: ReadonlyMap<string, CardRecord>;
  icon: ReactNode;
  titleKey: string;
  title: string;
}

interface MyCardsViewProps extends Omit<ToolBarProps, 'cards'> {
  /** The cards before the URL's filters are applied. */
  cards: ReadonlyMap<string, CardRecord>;
  columns: TimeColumns;
  analyticsSource: 'all_my_tasks' | 'next_7_days';
}

/** The page that shows the user's cards of all boards by due date. */
export function MyCardsView({ cards, columns, analyticsSource, ...toolbarProps }: MyCardsViewProps) {
  const { items, filter } = useFilteredCards(cards);
  // These names speak of tasks, but the ID is looked up among the cards. Toggling the activity
  // drawer selects the same card again with the opposite flag.
  const { selectedTaskId, selectedTaskActivityId, selectTask, deselectTask } = useTaskRouter();
  const openedCard = useSyncQueryModelById('card', selectedTaskId);
  // `cards` was taken out of the props above, so toolbarProps does not contain the unfiltered map.
  return (
    <TasksLayout layout="cards" toolbar={<ToolBar {...toolbarProps} cards={items} />}>
      <MulticolumnCards items={items} filter={filter} columns={columns} analyticsSource={analyticsSource} />
      <OpenedCardModal
        card={openedCard}
        analyticsSource={analyticsSource}
        selectedTaskActivityId={!!selectedTaskActivityId}
        toggleCardActivityDrawer={() => openedCard && selectTask(openedCard.id, !selectedTaskActivityId)}
        deselectCard={deselectTask}
      />
    </TasksLayout>
  );
}

/**
 * Returns the incoming map itself and an undefined filter while no filter is active, so the map
 * keeps its identity and nothing is copied.
 */
function useFilteredCards(cards: ReadonlyMap<string, CardRecord>) {
  const { readonlyFilterState: filters } = useMulticolumnCardsFilter();
  const getBoard = useBoardOfCard();
  const now = useNow2();
  // Whether a card passes can depend on its board and on the current time. Both are dependencies,
  // so the cards are filtered again when a section moves to another board or `now` changes.
  const filter = useMemo(() => {
    if (!filters.meta.isFilterActive) return undefined;
    const passes = createCardFilter(filters, now);
    return (card: CardRecord) => passes(card, { boardId: getBoard(card)?.id ?? '' });
  }, [filters, getBoard, now]);
  // The filtered cards go into a new Map in their old order, and `cards` itself is not changed.
  const items = useMemo(
    () => (filter ? new Map([...cards].filter(([, card]) => filter(card))) : cards),
    [cards, filter],
  );
  // Null takes the place of the counting function while no filter is active, so there is no result
  // count to announce.
  useAnnounceResults(filter ? () => items.size : null, filters);
  return { items, filter };
}

function ToolBar({ cards, entityTypeSwitch, ...titleProps }: ToolBarProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const userId = useUserId();
  const getBoard = useBoardOfCard();
  // Shared by the frame and its extras: the two buttons register their elements here under a key,
  // and the frame receives the same object.
  const size = useObserveToolbarSize();
  const { activeFiltersCount, reset } = useMulticolumnCardsFilter();
  // A card can be cleared if it is checked, its board is found and the user has the permission to
  // archive cards on that board. The permission is looked up for each card because the cards come
  // from several boards.
  const canClear = (card: CardRecord) => {
    // For an unchecked card this is false, and its board is not looked up.
    const board = card.isChecked && getBoard(card);
    return board && canCustomPermission({ id: userId }, board, 'archive_card');
  };
  return (
    <TasksToolBarFrame
      {...titleProps}
      size={size}
      hasSecondRow
      extras={
        <>
          {activeFiltersCount > 0 && (
            <TasksToolBarExtra ref={size.registerExtraElement('filterReset')}>
              <ResetFiltersButton onClick={reset} />
            </TasksToolBarExtra>
          )}
          <ClearCompletedCards
            ref={size.registerExtraElement('clearCompleted')}
            cardIds={[...cards.values()].filter(canClear).map(({ id }) => id)}
            onAsk={() => analytics?.track('cleared_checked_tasks_from_menu', { extra_str2: 'tasks' })}
          />
        </>
      }
    >
      {entityTypeSwitch}
      <TasksToolBarMulticolumnCardsFilters theme={size.buttonsTheme} />
      <TasksToolBarMenu
        name={formatMessage('_.buttons.more-options')}
        icon={<Ellipsis aria-hidden />}
        renderItems={() => <MoreMenuCards />}
      />
    </TasksToolBarFrame>
  );
}
