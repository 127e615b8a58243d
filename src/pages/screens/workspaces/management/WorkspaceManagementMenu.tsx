/*
 * Offers renaming and deleting a workspace in a menu behind a "more" button. Choosing an item
 * closes the menu and opens the matching dialog, both of which are rendered next to the menu so
 * that they outlast it. The parent hears about a completed deletion through onDeleted, but not
 * about a rename.
 */
import { Pencil, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { MoreButton } from '../../../kit/menus/MoreButton';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { WorkspaceDeleteConfirmationModal } from './WorkspaceDeleteConfirmationModal';
import { WorkspaceRenameModal } from './WorkspaceRenameModal';
import './WorkspaceManagementMenu.css';

interface WorkspaceManagementMenuProps {
  space: SpaceRecord;
  onDeleted: () => void;
}

export function WorkspaceManagementMenu({ space, onDeleted }: WorkspaceManagementMenuProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const menu = useContextMenu({ enabled: false });
  // One value for both dialogs means that they can't be open together, and null means that neither
  // is.
  const [dialog, setDialog] = useState<'rename' | 'delete' | null>(null);
  const open = (name: 'rename' | 'delete') => {
    // Tracks that the item was chosen, before the user has confirmed anything, so a cancelled
    // deletion is counted too.
    if (name === 'delete') analytics?.track('delete_workspace_tapped', { extra_str1: space.id });
    menu.close();
    setDialog(name);
  };
  return (
    <>
      <MoreButton menu={menu} />
      {menu.renderMenu(
        <>
          <DropdownMenu.Item icon={<Pencil aria-hidden />} onClick={() => open('rename')}>
            {formatMessage('_.boards.renameWorkspace')}
          </DropdownMenu.Item>
          <DropdownMenu.Item
            icon={<Trash2 className="WorkspaceManagementMenu__warning" aria-hidden />}
            onClick={() => open('delete')}
          >
            <span className="WorkspaceManagementMenu__warning">
              {formatMessage('_.billing.delete-workspace')}
            </span>
          </DropdownMenu.Item>
        </>,
      )}
      <WorkspaceRenameModal isVisible={dialog === 'rename'} space={space} onClose={() => setDialog(null)} />
      <WorkspaceDeleteConfirmationModal
        isVisible={dialog === 'delete'}
        space={space}
        onAccept={() => {
          // The confirmation is closed here as well, so it doesn't depend on the parent removing
          // this menu in onDeleted.
          setDialog(null);
          onDeleted();
        }}
        onDecline={() => setDialog(null)}
      />
    </>
  );
}
