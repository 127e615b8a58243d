/*
 * Draws a section for each workspace and keeps a single state for the board dialogs of all of
 * them. Sections and deep links both go through setDialog, which records a workspace and a dialog,
 * and the dialogs are then rendered once for that workspace. This way two workspaces can't have a
 * board dialog open at the same time.
 */
import { useCallback, useState } from 'react';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSpacesWithAdminPermission } from '../../../data/workspaces/useSpacesWithAdminPermission';
import { useSyncUnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useDeepLink } from '../../../navigation/deepLinks/DeepLinkerContext';
import { AppSidebarSpace } from './AppSidebarSpace';
import type { BoardDialog } from './AppSidebarSpaceDialogs';

/**
 * Loaded on demand, so the creation and browsing screens don't burden the first display of the
 * sidebar.
 */
const dialogsModule = new LazyModule(() => import('./AppSidebarSpaceDialogs'));

/** One section for each of the user's workspaces, and the dialogs that add boards to them. */
export function AppSidebarSpaces({ spaces }: { spaces: ReadonlyMap<string, SpaceRecord> }) {
  const administered = useSpacesWithAdminPermission();
  const unreadBoards = useSyncUnreadBoards();

  // The ID outlasts the dialog, which still shows its workspace while it fades out.
  const [shown, setShown] = useState<{ spaceId: string; dialog: BoardDialog | null }>({
    spaceId: '',
    dialog: null,
  });
  // Keeps the same identity between renders, so the sections get an unchanged onOpenDialog.
  const setDialog = useCallback(
    (spaceId: string, dialog: BoardDialog | null) => setShown({ spaceId, dialog }),
    [],
  );
  useDeepLink('openbrowseboards', ({ spaceId }) => setDialog(spaceId, 'browse'));
  // Without an ID the first workspace in which the user may create boards is taken; with one, only
  // that workspace qualifies. If none matches, the link does nothing here.
  useDeepLink('createboard', ({ spaceId }) => {
    const space = [...spaces.values()].find(
      ({ id, spacePermissions }) =>
        (spaceId === undefined || id === spaceId) && spacePermissions.includes('create_board'),
    );
    if (space) setDialog(space.id, 'create');
  });
  // Looked up on each render, so the dialogs get the current record and vanish if the workspace
  // leaves the map.
  const dialogSpace = spaces.get(shown.spaceId);
  const dialogs = useLazyModule(dialogsModule, shown.dialog !== null);

  return (
    <>
      {Array.from(spaces.values(), (space) => (
        <AppSidebarSpace
          key={space.id}
          space={space}
          isAdmin={administered.has(space.id)}
          unreadBoards={unreadBoards}
          onOpenDialog={setDialog}
        />
      ))}
      {dialogs && dialogSpace && (
        <dialogs.AppSidebarSpaceDialogs
          key={dialogSpace.id}
          space={dialogSpace}
          dialog={shown.dialog}
          onChange={(dialog) => setDialog(dialogSpace.id, dialog)}
        />
      )}
    </>
  );
}
