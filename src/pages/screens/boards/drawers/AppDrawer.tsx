/*
 * Turns the pane that the board's URL names into a drawer. Both drawers compare the same
 * `openPane` with their own name, so at most one is visible at a time, and neither keeps an open
 * flag here. Closing goes through `closePane` with the drawer's name.
 */
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useBoardRouter } from '../../../navigation/routes/useBoardRouter';

const activityModule = new LazyModule(() => import('./BoardActivityDrawer'));
const archiveModule = new LazyModule(() => import('./BoardArchiveDrawer'));

/** Shows the activity or the archive of the board while the URL names it. Each is loaded on first use. */
export function AppDrawer({ board }: { board: BoardRecord }) {
  const { openPane, closePane } = useBoardRouter();
  // A drawer is rendered once its module is there and gets its visibility separately, so
  // `isVisible` can turn false without unmounting it here.
  const activity = useLazyModule(activityModule, openPane === 'activity');
  const archive = useLazyModule(archiveModule, openPane === 'archive');
  return (
    <>
      {activity && (
        <activity.BoardActivityDrawer
          boardId={board.id}
          isVisible={openPane === 'activity'}
          close={() => closePane('activity')}
        />
      )}
      {archive && (
        <archive.BoardArchiveDrawer
          board={board}
          isVisible={openPane === 'archive'}
          close={() => closePane('archive')}
        />
      )}
    </>
  );
}
