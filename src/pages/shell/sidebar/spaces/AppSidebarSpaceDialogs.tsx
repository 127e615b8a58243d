/*
 * Renders the board dialogs of one workspace side by side and shows at most the one that the
 * dialog prop names. Nothing here remembers which is open: closing reports null through onChange,
 * and the create action inside the browse dialog reports 'create', so the parent swaps one dialog
 * for the other. The workspace's type decides which of two dialogs answers to 'create'.
 */
import { useEffect } from 'react';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { BrowseBoards } from '../../../screens/boardSetup/browse/BrowseBoards';
import { BrowseBoardsConnector } from '../../../screens/boardSetup/browse/BrowseBoardsConnector';
import { CreateBoardTemplateFirst } from '../../../screens/boardSetup/CreateBoardTemplateFirst';
import { CreateEmptyBoard } from '../../../screens/boardSetup/CreateEmptyBoard';
import { CreateGroceryBoard } from '../../../screens/boardSetup/CreateGroceryBoard';
import { CreateBoardNameFirst } from '../../../widgets/boardTemplates/CreateBoardNameFirst';

export type BoardDialog = 'create' | 'grocery' | 'browse' | 'templates';

/**
 * Partial because 'grocery' and 'templates' have no event here; the effect below skips a dialog
 * without an entry.
 */
const OPENING_EVENTS: Partial<Record<BoardDialog, string>> = {
  create: 'board_creation_entered',
  browse: 'browse_boards_entered',
};

interface AppSidebarSpaceDialogsProps {
  space: SpaceRecord;
  dialog: BoardDialog | null;
  onChange: (dialog: BoardDialog | null) => void;
}

/** The dialogs that create a board or grocery list in a workspace, or join one of its boards. */
export function AppSidebarSpaceDialogs({ space, dialog, onChange }: AppSidebarSpaceDialogsProps) {
  const { id: spaceId, spaceType } = space;
  const analytics = useAnalytics();
  const { canUserCreateBoard } = useTeamWorkspacePermissions(space);
  // Depends on the dialog, so rendering again while the same one stays open tracks nothing more.
  // Going from browsing to creating changes the value from 'browse' to 'create' and so tracks a
  // second event. For a null dialog the event is null too, and closing is not tracked.
  useEffect(() => {
    const event = dialog && OPENING_EVENTS[dialog];
    if (event) analytics?.track(event, { extra_str1: spaceId });
  }, [analytics, dialog, spaceId]);

  const close = () => onChange(null);
  return (
    <>
      <BackdropCardModal frameLess isVisible={dialog === 'browse'} onClose={close}>
        <BrowseBoardsConnector spaceId={spaceId}>
          {(boards) => (
            <BrowseBoards
              {...boards}
              spaceType={spaceType}
              canUserCreateBoard={canUserCreateBoard}
              onCreateBoard={() => onChange('create')}
            />
          )}
        </BrowseBoardsConnector>
      </BackdropCardModal>
      <CreateGroceryBoard isVisible={dialog === 'grocery'} spaceId={spaceId} onClose={close} />
      <CreateBoardTemplateFirst isVisible={dialog === 'templates'} spaceId={spaceId} onClose={close} />
      {spaceType === WorkspaceTypeT.Family ? (
        <CreateEmptyBoard isVisible={dialog === 'create'} spaceId={spaceId} onClose={close} />
      ) : (
        <BackdropCardModal frameLess position="top" isVisible={dialog === 'create'} onClose={close}>
          <CreateBoardNameFirst spaceId={spaceId} onDone={close} />
        </BackdropCardModal>
      )}
    </>
  );
}
