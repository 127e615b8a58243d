/*
 * Draws the button and dropdown through which a workspace is managed. Two of its entries lead to
 * the same management dialog and differ only in whether it starts with inviting; a third fetches
 * the invitation link and copies it. The permission to invite decides whether the inviting entries
 * appear, while the settings entry is there regardless. Showing this menu to admins alone is left
 * to whoever renders it.
 */
import { Ellipsis, Link, Settings, UserPlus } from 'lucide-react';
import { useState } from 'react';
import { logError } from '../../../../base/logError';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useSyncWorkspaceInviteUrl } from '../../../data/workspaces/useSyncWorkspaceInviteUrl';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { useOpenWorkspaceManagement } from '../../../data/workspaces/workspaceDialogs';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { AppSidebarToolButton } from '../AppSidebarToolButton';

/** The menu in a workspace's heading, for its admins. */
export function AppSidebarSpaceMenu({ space }: { space: SpaceRecord }) {
  const { formatMessage } = useI18n();
  const { canInviteMember } = useTeamWorkspacePermissions(space);
  const openManagement = useOpenWorkspaceManagement();
  const menu = useContextMenu({ enabled: false });
  // Closes the menu before the dialog opens, so the two don't overlap. The flag is true for adding
  // members and false for plain management.
  const manage = (isInviting: boolean) => {
    menu.close();
    openManagement({ spaceId: space.id, isInviting });
  };
  return (
    <>
      <AppSidebarToolButton
        label={formatMessage('_.buttons.more-options')}
        isExpanded={menu.isOpen}
        onClick={menu.open}
      >
        <Ellipsis aria-hidden />
      </AppSidebarToolButton>
      {menu.renderMenu(
        <>
          {canInviteMember && (
            <DropdownMenu.Item icon={<UserPlus aria-hidden />} onClick={() => manage(true)}>
              {formatMessage('_.boards.addMembers')}
            </DropdownMenu.Item>
          )}
          {canInviteMember && space.spaceType !== WorkspaceTypeT.Family && (
            <CopyInvitationLinkItem spaceId={space.id} onCopied={menu.close} />
          )}
          <DropdownMenu.Item icon={<Settings aria-hidden />} onClick={() => manage(false)}>
            {formatMessage('_.boards.manageWorkspace')}
          </DropdownMenu.Item>
        </>,
      )}
    </>
  );
}

/**
 * A component of its own, so its hooks and loading state exist only while the item is shown, which
 * takes the permission to invite and a workspace that is not a family one.
 */
function CopyInvitationLinkItem({ spaceId, onCopied }: { spaceId: string; onCopied: () => void }) {
  const { formatMessage } = useI18n();
  const fetchLink = useSyncWorkspaceInviteUrl();
  const copyLink = useCopyLink();
  const toasts = useMiniToastNotifications();
  const [isLoading, setIsLoading] = useState(false);
  const copy = async () => {
    // A click during a running request is dropped, so one link is fetched at a time.
    if (isLoading) return;
    setIsLoading(true);
    try {
      // The link is fetched first and then copied. The menu closes only if copying reports
      // success; otherwise it stays open and the item can be clicked again.
      if (await copyLink(await fetchLink(spaceId))) onCopied();
    } catch (error) {
      // A failure of either step ends here: it is logged and shown as a toast, and the menu stays
      // open.
      logError(error, 'CopyInvitationLinkItem');
      toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} />));
    } finally {
      // Runs after success and failure alike. Without it, a failed request would leave the item
      // loading and the guard above would swallow each later click.
      setIsLoading(false);
    }
  };
  return (
    <TooltipSmallInfo text={formatMessage('AppSidebarSpace.copyInvitationLink')} position="right">
      <DropdownMenu.Item icon={<Link aria-hidden />} loading={isLoading} onClick={copy}>
        {formatMessage('_.boards.copyInvitationLink')}
      </DropdownMenu.Item>
    </TooltipSmallInfo>
  );
}
