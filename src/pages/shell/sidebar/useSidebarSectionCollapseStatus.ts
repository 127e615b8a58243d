import { useCallback } from 'react';
import { useAuthService } from '../../auth/useAuthService';
import { useAuthUpdateUserSettings } from '../../auth/useAuthUpdateUserSettings';
import { useAuthUserSettingsSelector } from '../../auth/useAuthUserSettingsSelector';

const NAMES = ['collapsedSidebarSections'] as const;

/** A section's collapsed state and its setter. The state is a user setting, shared by all devices. */
export function useSidebarSectionCollapseStatus(section: string): [boolean, (isCollapsed: boolean) => void] {
  const auth = useAuthService();
  const { updateUserSettings } = useAuthUpdateUserSettings();
  const isCollapsed = useAuthUserSettingsSelector(NAMES)?.collapsedSidebarSections?.[section] ?? false;
  const setIsCollapsed = useCallback(
    (value: boolean) => {
      const others = auth.getUserDetails()?.webConfig?.collapsedSidebarSections;
      updateUserSettings({ collapsedSidebarSections: { ...others, [section]: value } });
    },
    [auth, section, updateUserSettings],
  );
  return [isCollapsed, setIsCollapsed];
}
