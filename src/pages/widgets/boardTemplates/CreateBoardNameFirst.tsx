import { useMemo, useState } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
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
  const [isNamed, setIsNamed] = useState(false);
  // Without templates there is no way forward. The user gets back to the form, which keeps what they entered. A
  // dialog that can't be dismissed has no other way out, so there the whole dialog ends.
  const leaveWithoutTemplates = close ? () => setIsNamed(false) : onDone;
  const backShortcut = useKeyboardShortcut(
    KEYBOARD_SHORTCUT_CLOSE_MODAL,
    useStableCallback(() => setIsNamed(false)),
  );
  const backShortcuts = useMemo(() => [backShortcut], [backShortcut]);
  if (!form || !isNamed) {
    return (
      <AppSidebarCreateBoardModalContent
        initialSpaceId={spaceId}
        initialResult={form}
        createFirstBoard={isFirstBoard}
        hideCloseButton={!close}
        onClose={close}
        onContinue={(result) => {
          setForm(result);
          setIsNamed(true);
        }}
      />
    );
  }
  return (
    <BrowseTemplatesConnector {...form} isInActiveFlow onBoardCreated={(_, board) => openBoard(board)}>
      {({ templateData, refetch, selectedTemplate, isCreatingBlankBoard, onCreate }) => (
        <>
          {/* While the board is being created, Escape closes the dialog. */}
          {!selectedTemplate && !isCreatingBlankBoard && (
            <KeyboardShortcutsGlobal shortcuts={backShortcuts} />
          )}
          <BrowseTemplatesModalContent onClose={templateData ? close : leaveWithoutTemplates}>
            <BrowseTemplates
              {...templateData}
              subtitle={
                <bdi className="u-cut" data-private="lipsum">
                  {form.boardName}
                </bdi>
              }
              refetch={refetch}
              analyticsSource={isFirstBoard ? 'new_board_create_workspace' : 'new_board'}
              selectedTemplateId={selectedTemplate?.id}
              isCreatingBlankBoard={isCreatingBlankBoard}
              onSelectTemplate={onCreate}
              onCreateBlankTemplateClick={() => onCreate()}
            />
          </BrowseTemplatesModalContent>
        </>
      )}
    </BrowseTemplatesConnector>
  );
}
