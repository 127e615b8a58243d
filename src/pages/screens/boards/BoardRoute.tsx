/*
 * Resolves the board id in the URL to a record and lays out the page around it. The outer
 * component redirects when there is no active board, so everything below it can rely on a record.
 * The inner one picks the view from the user's stored preference and passes the same board to the
 * toolbar, the view, the selection layer and the drawer. Filters, the opened card and the tour sit
 * in small components of their own, which subscribe to their data separately from the page.
 */
import { useAtomValue, useSetAtom } from 'jotai';
import { type ReactNode, useContext, useEffect } from 'react';
import { Navigate, useLocation } from 'react-router';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useUserId } from '../../auth/useUserId';
import { useBoardPreferredView } from '../../data/boards/useBoardPreferredView';
import { useSyncQueryActiveBoardById } from '../../data/boards/useSyncQueryActiveBoardById';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { isMultiselectionAtom } from '../../data/cardSelection/cardSelectionAtoms';
import { useSyncCardById } from '../../data/cards/useSyncCardById';
import { useBoardFilter } from '../../data/filters/useBoardFilter';
import { useIsOnboardingTourDismissed } from '../../data/settings/userSettingsKeys';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { tagSelectors } from '../../data/tags/tagSelectors';
import { useHealTagPositionsOnMount } from '../../data/tags/useHealTagPositionsOnMount';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { ViewLoader } from '../../kit/placeholders/ViewLoader';
import { getNotFoundListUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { useTaskRouter } from '../../navigation/routes/useTaskRouter';
import { OpenedCardModal } from '../../widgets/cardPane/OpenedCardModal';
import { useExplainClosedBoard } from '../../widgets/closedPlaces/useExplainClosedBoard';
import { useExplainReadOnlyBoard } from '../../widgets/closedPlaces/useExplainReadOnlyBoard';
import { CustomFieldFilterProvider } from '../../widgets/customFields/filters/CustomFieldFilterProvider';
import { TasksRouteCustomFieldFilters } from '../../widgets/customFields/filters/TasksRouteCustomFieldFilters';
import { TasksRouteCustomFieldFiltersPlusButton } from '../../widgets/customFields/filters/TasksRouteCustomFieldFiltersPlusButton';
import { BoardMembershipProvider } from '../../widgets/members/BoardMembershipProvider';
import { OnboardingTourContext } from '../../widgets/onboardingTour/OnboardingTourContext';
import { TasksLayout } from '../../widgets/viewLayout/TasksLayout';
import { TasksRouteKeyboardShortcuts } from '../../widgets/viewLayout/TasksRouteKeyboardShortcuts';
import { getBoardView } from './boardViews';
import { AppDrawer } from './drawers/AppDrawer';
import { CardSelectionLayer } from './selection/CardSelectionLayer';
import { BoardToolbar } from './toolbar/BoardToolbar';
import { useSelectCard } from './useSelectCard';

/**
 * The arrow functions delay each import until a component asks for the module. Both objects are
 * created once, outside the components, so they stay the same across renders and mounts.
 */
const tourModule = new LazyModule(() => import('./tour/TasksRouteBoardTour'));
const stickiesModule = new LazyModule(() => import('./tour/BoardStickies'));

/** Shows the board in the URL. Leaves it, and says why, when it is archived or the user is no longer a member. */
export function BoardRoute() {
  const { search } = useLocation();
  const { selectedBoardId } = useRouteParams();
  const board = useSyncQueryActiveBoardById(selectedBoardId);
  // Has to run before the early return below: hooks must be called in the same order on each
  // render, and the render without a board is the one that needs the explanation.
  useExplainClosedBoard(selectedBoardId, board);
  // Replacing the history entry keeps the Back button from returning to this URL, which would
  // redirect again. The query string is handed on to the new URL.
  if (!board) return <Navigate replace to={getNotFoundListUrl(search)} />;
  // The key remounts the page when the id changes. Without it, going from one board to another
  // would keep local state, and effects tied to mounting, such as the healing of tag positions or
  // the closing of the tour, would not run for the new board.
  return <BoardRouteInner key={board.id} board={board} />;
}

function BoardRouteInner({ board }: { board: BoardRecord }) {
  // The stored preference goes through getBoardView, whose result supplies both the module to
  // render and the layout type. The setter goes to the toolbar, so choosing another view there
  // renders this component again with another module.
  const [preferredView, setPreferredView] = useBoardPreferredView(board.id);
  const view = getBoardView(preferredView);
  // Has no value until the module is available; the loader takes the view's place meanwhile, while
  // toolbar and filters are already shown.
  const View = useLazyModule(view.module, true);
  const selectCard = useSelectCard();
  // Takes just the setter, so the page does not subscribe to the atom. The shortcut flips the
  // value through an updater function and therefore needs no current value here.
  const setIsMultiselection = useSetAtom(isMultiselectionAtom);
  const { canUserEditBoard } = useTeamBoardPermissions(board);
  useExplainReadOnlyBoard(board, canUserEditBoard);
  // The permission is passed along because healing concerns stored positions, which a reader of
  // the board may not be entitled to change.
  useHealTagPositionsOnMount(useAtomValue(tagSelectors.byBoardId(board.id)), canUserEditBoard);
  return (
    <BoardFieldFilters boardId={board.id}>
      <BoardMembershipProvider boardId={board.id}>
        <TasksRouteKeyboardShortcuts toggleBatchMode={() => setIsMultiselection((isOn) => !isOn)}>
          <TasksLayout
            layout={view.viewType}
            toolbar={<BoardToolbar board={board} view={view} onViewTypeChange={setPreferredView} />}
            filters={
              <TasksRouteCustomFieldFilters
                plusButton={<TasksRouteCustomFieldFiltersPlusButton boardId={board.id} />}
              />
            }
          >
            {View ? <View board={board} selectCard={selectCard} /> : <ViewLoader />}
            <CardSelectionLayer board={board} viewType={view.viewType} />
            <AppDrawer board={board} />
          </TasksLayout>
        </TasksRouteKeyboardShortcuts>
        <BoardCardModal boardId={board.id} />
        <BoardTour board={board} />
      </BoardMembershipProvider>
    </BoardFieldFilters>
  );
}

/**
 * In a workspace that was created during somebody's first steps, shows that user a tour. Whoever has seen a tour gets
 * further offers there.
 */
function BoardTour({ board }: { board: BoardRecord }) {
  const space = useSyncQueryModelById('space', board.spaceId);
  const [isDismissed] = useIsOnboardingTourDismissed();
  // Either mark makes the workspace count as new, but the tour also needs a creator. With gpt_flow
  // alone, a signed-in user is not the creator: no tour appears, and the stickies do once that
  // user has dismissed the tour.
  const isNew = !!(space?.metadata?.onboarding || space?.metadata?.gpt_flow);
  // The workspace's metadata is synced to all members, who know already how to use a board or learn it from others.
  const isCreator = space?.metadata?.onboarding === useUserId();
  // The two conditions exclude each other through isDismissed, so at most one of the two modules
  // is requested at a time.
  const tour = useLazyModule(tourModule, false, isCreator && !isDismissed);
  const stickies = useLazyModule(stickiesModule, false, isNew && isDismissed);
  // The context may be absent, in which case the cleanup below does nothing.
  const setIsTourOpen = useContext(OnboardingTourContext)?.setIsOpen;
  // The tour of the custom fields can be open on any board, and describes only that one.
  useEffect(() => () => setIsTourOpen?.(false), [setIsTourOpen]);
  // Stands after all hooks, since the workspace can be missing on one render and present on the
  // next.
  if (!space || !isNew) return null;
  if (isDismissed) return stickies && <stickies.BoardStickies space={space} />;
  return isCreator && tour && <tour.TasksRouteBoardTour space={space} board={board} />;
}

/** As a separate component, it spares the page a re-render on each change of a filter. */
function BoardFieldFilters({ boardId, children }: { boardId: string; children: ReactNode }) {
  // The children are elements created by the parent. When a filter changes, they are still the
  // same objects, so React skips them and updates just the consumers of the context.
  const { filters, setFilters } = useBoardFilter(boardId);
  return (
    <CustomFieldFilterProvider filters={filters} setFilters={setFilters}>
      {children}
    </CustomFieldFilterProvider>
  );
}

/** Shows the card in the URL. As a separate component, it spares the page a re-render on each edit. */
function BoardCardModal({ boardId }: { boardId: string }) {
  // The URL holds the state of the activity drawer too. Toggling selects the same card again with
  // the opposite flag: with an activity id present it passes false, without one true. It does
  // nothing while no card is found.
  const { selectedTaskId, selectedTaskActivityId, selectTask, deselectTask } = useTaskRouter();
  const card = useSyncCardById(selectedTaskId);
  return (
    <OpenedCardModal
      card={card}
      boardId={boardId}
      analyticsSource="board"
      selectedTaskActivityId={!!selectedTaskActivityId}
      toggleCardActivityDrawer={() => card && selectTask(card.id, !selectedTaskActivityId)}
      deselectCard={deselectTask}
    />
  );
}
