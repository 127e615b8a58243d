import { useSyncCreateGroceryBoard } from '../../data/grocery/useSyncCreateGroceryBoard';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { AppSidebarCreateBoardModalContent } from '../../widgets/boardForm/AppSidebarCreateBoardModalContent';
import { useOpenNewGroceryBoard } from '../../widgets/boardForm/useOpenNewBoard';
import { type CreationFlowProps, useCreationFlow } from './useCreationFlow';

/** The dialog that creates a grocery list, and then opens it. */
export function CreateGroceryBoard({ isVisible, ...props }: CreationFlowProps) {
  return (
    <BackdropCardModal frameLess isVisible={isVisible} onClose={props.onClose}>
      <GroceryBoardForm {...props} />
    </BackdropCardModal>
  );
}

function GroceryBoardForm({ spaceId, onClose }: Omit<CreationFlowProps, 'isVisible'>) {
  const { isCreating, run } = useCreationFlow();
  const createGroceryBoard = useSyncCreateGroceryBoard();
  const openBoard = useOpenNewGroceryBoard(onClose);
  return (
    <AppSidebarCreateBoardModalContent
      hideMakePrivate
      hidePermissions
      initialSpaceId={spaceId}
      disabled={isCreating}
      loading={isCreating}
      onClose={onClose}
      onContinue={({ spaceRecord, boardName: name, boardMembers: members, spaceInvites }) =>
        void run(async (id) => {
          openBoard(await createGroceryBoard({ spaceRecord, id, name, members, spaceInvites }));
        })
      }
    />
  );
}
