/*
 * Provides two settings rows that leave the menu for a workspace dialog, one to manage workspaces
 * and one to create one. Both get their opener from a hook while rendering, then close the menu
 * before calling it on a click.
 */
import { CirclePlus, Users } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSpacesWithAdminPermission } from '../../data/workspaces/useSpacesWithAdminPermission';
import { useOpenWorkspaceCreation, useOpenWorkspaceManagement } from '../../data/workspaces/workspaceDialogs';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import { useSettingsMenu } from './SettingsMenuContext';

/** Shown only to users who administer a workspace. */
export function SettingsMenuManageSpacesRow() {
  const { closeMenu } = useSettingsMenu();
  const openManagement = useOpenWorkspaceManagement();
  // This hook must run on every render, so it stands before the return. An empty collection hides
  // the row, and a single administered workspace is enough to show it.
  if (useSpacesWithAdminPermission().size === 0) return null;
  const open = () => {
    closeMenu();
    openManagement({});
  };
  return (
    <CardMenuSectionItem icon={<Users aria-hidden />} onClick={open}>
      <FormattedMessage id="SettingsMenuSettingsTab.button.manage-spaces" />
    </CardMenuSectionItem>
  );
}

export function SettingsMenuCreateSpaceRow() {
  const { closeMenu } = useSettingsMenu();
  const analytics = useAnalytics();
  const openCreation = useOpenWorkspaceCreation();
  const open = () => {
    // Tracks the click itself, whether or not a workspace is created afterwards.
    analytics?.track('create_workspace_tapped', { extra_str1: 'settings' });
    closeMenu();
    openCreation({ source: 'settings' });
  };
  return (
    <CardMenuSectionItem icon={<CirclePlus aria-hidden />} onClick={open}>
      <FormattedMessage id="SettingsMenuSettingsTab.button.create-space" />
    </CardMenuSectionItem>
  );
}
