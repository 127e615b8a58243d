/*
 * Shows the name of the managed workspace as the dialog's heading and, when there are others, lets
 * the user switch between them. It doesn't keep the selection itself: a choice is passed to the
 * parent, which supplies the new workspace.
 */
import { ChevronDown } from 'lucide-react';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import './WorkspaceManagementTitle.css';

interface WorkspaceManagementTitleProps {
  space: SpaceRecord;
  spaces: ReadonlyMap<string, SpaceRecord>;
  onChange: (spaceId: string) => void;
}

/** The workspace's name. If there are several workspaces, it opens a menu of them. */
export function WorkspaceManagementTitle({ space, spaces, onChange }: WorkspaceManagementTitleProps) {
  const menu = useContextMenu({ enabled: false });
  // Shared by the button and the plain heading. The automatic direction lets a right-to-left name
  // read correctly in a left-to-right interface, and the bdi element does the same in the menu.
  const name = (
    <span className="u-cut" dir="auto">
      {space.name}
    </span>
  );
  return (
    <>
      <h2 id={useBackdropModalHeaderId()} className="WorkspaceManagementTitle" data-private="lipsum">
        {spaces.size > 1 ? (
          <button
            type="button"
            className={getButtonLook('plain')}
            aria-expanded={menu.isOpen}
            onClick={menu.open}
          >
            {name}
            <ChevronDown className="u-small-icon" aria-hidden />
          </button>
        ) : (
          name
        )}
      </h2>
      {menu.renderMenu(
        Array.from(spaces.values(), (other) => (
          <DropdownMenu.Item
            key={other.id}
            selected={other.id === space.id}
            onClick={() => {
              // The menu closes before the parent is told, since a switch can replace this whole
              // component. Choosing the current workspace also calls onChange, with the same id.
              menu.close();
              onChange(other.id);
            }}
          >
            <bdi data-private="lipsum">{other.name}</bdi>
          </DropdownMenu.Item>
        )),
      )}
    </>
  );
}
