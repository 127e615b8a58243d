import { useEffect, useRef, useState } from 'react';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { useSpacesWithAdminPermission } from '../../../data/workspaces/useSpacesWithAdminPermission';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { useRouteParams } from '../../../navigation/routes/useRouteParams';
import { WorkspaceManagement, type WorkspaceManagementHandle } from './WorkspaceManagement';

interface WorkspaceManagementModalProps {
  isVisible: boolean;
  /** Defaults to the workspace of the open board. */
  activeSpaceId?: string | undefined;
  onClose: () => void;
}

/** Manages one of the workspaces that the user administers. It closes itself if there is none. */
export function WorkspaceManagementModal({
  isVisible,
  activeSpaceId,
  onClose,
}: WorkspaceManagementModalProps) {
  const spaces = useSpacesWithAdminPermission();
  const { selectedBoardId, selectedGroceryBoardId } = useRouteParams();
  const board = useSyncQueryModelById('board', selectedBoardId ?? null);
  const groceryBoard = useSyncQueryModelById('groceryBoard', selectedGroceryBoardId ?? null);
  const screen = useRef<WorkspaceManagementHandle>(null);

  // The workspace is fixed on opening, so that a change of the route can't discard pending changes.
  const [chosenId, setChosenId] = useState<string | null>(null);
  const requestedId = chosenId ?? activeSpaceId ?? (board ?? groceryBoard)?.spaceId ?? '';
  const space = spaces.get(requestedId) ?? spaces.values().next().value;
  const shownId = isVisible && space ? space.id : null;
  if (chosenId !== shownId) setChosenId(shownId);

  useEffect(() => {
    if (isVisible && !space) onClose();
  }, [isVisible, space, onClose]);

  return (
    <BackdropCardModal
      frameLess
      position="top"
      isVisible={isVisible && !!space}
      onClose={() => screen.current?.requestClose()}
    >
      {space && (
        <WorkspaceManagement
          key={space.id}
          ref={screen}
          space={space}
          spaces={spaces}
          onWorkspaceChange={setChosenId}
          onClose={onClose}
        />
      )}
    </BackdropCardModal>
  );
}
