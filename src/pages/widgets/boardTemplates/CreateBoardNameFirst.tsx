import { useState } from 'react';
import { useBackdropModalClose } from '../../kit/modals/BackdropModalContext';
import {
  AppSidebarCreateBoardModalContent,
  type BoardFormResult,
} from '../boardForm/AppSidebarCreateBoardModalContent';
import { useOpenNewBoard } from '../boardForm/useOpenNewBoard';
import { BrowseTemplates } from './BrowseTemplates';
import { BrowseTemplatesConnector } from './BrowseTemplatesConnector';
import { BrowseTemplatesModalContent } from './BrowseTemplatesModalContent';

interface CreateBoardNameFirstProps {
  spaceId: string;
  /** Set when the workspace has just been created. */
  isFirstBoard?: boolean;
  /** Must close the dialog. */
  onDone: () => void;
}

/** Dialog content that asks for a board's name and members, then for its template, and creates the board. */
export function CreateBoardNameFirst({ spaceId, isFirstBoard = false, onDone }: CreateBoardNameFirstProps) {
  const close = useBackdropModalClose();
  const openBoard = useOpenNewBoard(onDone);
  const [form, setForm] = useState<BoardFormResult | null>(null);
  if (!form) {
    return (
      <AppSidebarCreateBoardModalContent
        initialSpaceId={spaceId}
        createFirstBoard={isFirstBoard}
        hideCloseButton={!close}
        onClose={close}
        onContinue={setForm}
      />
    );
  }
  return (
    <BrowseTemplatesConnector {...form} isInActiveFlow onBoardCreated={(_, board) => openBoard(board)}>
      {({ templateData, refetch, selectedTemplate, isCreatingBlankBoard, onCreate }) => (
        // Without templates there is no way forward, so even a dialog that can't be dismissed needs a way out.
        <BrowseTemplatesModalContent onClose={templateData ? close : onDone}>
          <BrowseTemplates
            {...templateData}
            refetch={refetch}
            analyticsSource={isFirstBoard ? 'new_board_create_workspace' : 'new_board'}
            selectedTemplateId={selectedTemplate?.id}
            isCreatingBlankBoard={isCreatingBlankBoard}
            onSelectTemplate={onCreate}
            onCreateBlankTemplateClick={() => onCreate()}
          />
        </BrowseTemplatesModalContent>
      )}
    </BrowseTemplatesConnector>
  );
}
