import { useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { AppSidebarCreateBoardModalContent } from '../../widgets/boardForm/AppSidebarCreateBoardModalContent';
import { useOpenNewBoard } from '../../widgets/boardForm/useOpenNewBoard';
import { type CreationFlowProps, useCreationFlow } from './useCreationFlow';

/** The dialog that creates a public board without a template, and then opens it. */
export function CreateEmptyBoard({ isVisible, ...props }: CreationFlowProps) {
  return (
    <BackdropCardModal frameLess isVisible={isVisible} onClose={props.onClose}>
      <EmptyBoardForm {...props} />
    </BackdropCardModal>
  );
}

function EmptyBoardForm({ spaceId, onClose }: Omit<CreationFlowProps, 'isVisible'>) {
  const { isCreating, run } = useCreationFlow();
  const createBoard = useSyncCreateBoard();
  const openBoard = useOpenNewBoard(onClose);
  return (
    <AppSidebarCreateBoardModalContent
      hideMakePrivate
      initialSpaceId={spaceId}
      disabled={isCreating}
      loading={isCreating}
      onClose={onClose}
      onContinue={({ spaceRecord, boardName: name, boardMembers: members, spaceInvites }) =>
        void run(async (id) => openBoard(await createBoard({ spaceRecord, id, name, members, spaceInvites })))
      }
    />
  );
}
