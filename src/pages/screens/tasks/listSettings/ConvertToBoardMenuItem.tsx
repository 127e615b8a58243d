/*
 * Renders the menu item that starts turning a list into a board. With at least one workspace it
 * opens the lazily loaded dialog, which is anchored to the item; with none it closes the menu and
 * opens workspace creation instead.
 */
import { SquareKanban } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { useOpenWorkspaceCreation } from '../../../data/workspaces/workspaceDialogs';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';

const dialogModule = new LazyModule(() => import('./TasksToolBarConvertCategoryModal'));

interface ConvertToBoardMenuItemProps {
  category: CategoryRecord;
  closeMenu: () => void;
}

/** Turns a list into a board. A user without a workspace is asked to create one first. */
export function ConvertToBoardMenuItem({ category, closeMenu }: ConvertToBoardMenuItemProps) {
  const spaces = useSyncSpaces();
  const openWorkspaceCreation = useOpenWorkspaceCreation();
  const item = useRef<HTMLDivElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // The dialog is requested on the first click that opens it, and nothing is rendered for it until
  // the module is available.
  const dialog = useLazyModule(dialogModule, isOpen);
  const start = () => {
    // Any workspace counts here, whatever the user may do in it. Without one, isOpen stays false
    // and the dialog is not requested.
    if (spaces.size > 0) return setIsOpen(true);
    closeMenu();
    openWorkspaceCreation({ source: 'all_tasks', showsAdvantages: true });
  };
  return (
    <>
      <DropdownMenuItem
        ref={item}
        itemClassName="TasksToolBarSettings__Item"
        icon={<SquareKanban aria-hidden />}
        onClick={start}
      >
        <FormattedMessage id="TasksToolBarSettings.convert-category" />
      </DropdownMenuItem>
      {dialog && (
        <dialog.TasksToolBarConvertCategoryModal
          category={category}
          spaces={[...spaces.values()]}
          isVisible={isOpen}
          fromRef={item}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
}
