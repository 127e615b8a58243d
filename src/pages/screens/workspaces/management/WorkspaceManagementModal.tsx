import { useAtomValue } from 'jotai';
import { useEffect, useRef, useState } from 'react';
import { truncateText } from '../../../../base/truncateText';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { ownExitsAtom } from '../../../data/boards/ownExits';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { useSpacesWithAdminPermission } from '../../../data/workspaces/useSpacesWithAdminPermission';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { useRouteParams } from '../../../navigation/routes/useRouteParams';
import { MAX_NAME_LENGTH } from '../../../widgets/closedPlaces/closedPlaceNotification';
import { WorkspaceManagement, type WorkspaceManagementHandle } from './WorkspaceManagement';

interface WorkspaceManagementModalProps {
  isVisible: boolean;
  /** Defaults to the workspace of the open board. */
  activeSpaceId?: string | undefined;
  /** Focuses the field for invitations. */
  isInviting?: boolean | undefined;
  onClose: () => void;
}

/**
 * Manages one of the workspaces that the user administers. It closes itself if there is none, and also, saying why, when
 * another admin takes that right away.
 */
export function WorkspaceManagementModal({
  isVisible,
  activeSpaceId,
  isInviting = false,
  onClose,
}: WorkspaceManagementModalProps) {
  const spaces = useSpacesWithAdminPermission();
  const { selectedBoardId, selectedGroceryBoardId } = useRouteParams();
  const board = useSyncQueryModelById('board', selectedBoardId ?? null);
  const groceryBoard = useSyncQueryModelById('groceryBoard', selectedGroceryBoardId ?? null);
  const screen = useRef<WorkspaceManagementHandle>(null);

  // The workspace is fixed on opening, so that a change of the route can't discard pending changes.
  const [chosen, setChosen] = useState<SpaceRecord | null>(null);
  const requestedId = activeSpaceId ?? (board ?? groceryBoard)?.spaceId ?? '';
  // Another workspace must not take the place of one that the user can't manage any more.
  const space = chosen ? spaces.get(chosen.id) : (spaces.get(requestedId) ?? spaces.values().next().value);
  const shown = isVisible ? (space ?? chosen) : null;
  if (chosen !== shown) setChosen(shown);

  const toasts = useMiniToastNotifications();
  const { read } = useSyncContext();
  const ownExits = useAtomValue(ownExitsAtom);
  const lost = isVisible && !space ? chosen : null;
  const isOwnExit = lost !== null && ownExits.has(lost.id);
  useEffect(() => {
    if (!isVisible || space) return;
    onClose();
    if (!lost || isOwnExit) return;
    const reason = read().space.has(lost.id) ? 'readOnly' : 'noAccess';
    const values = { name: truncateText(lost.name, MAX_NAME_LENGTH) };
    toasts.set(
      briefNotification('DEFAULT', <FormattedMessage id={`ClosedPlace.${reason}`} values={values} />),
    );
  }, [isVisible, space, lost, isOwnExit, read, toasts, onClose]);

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
          isInviting={isInviting}
          onWorkspaceChange={(id) => setChosen(spaces.get(id) ?? space)}
          onClose={onClose}
        />
      )}
    </BackdropCardModal>
  );
}
