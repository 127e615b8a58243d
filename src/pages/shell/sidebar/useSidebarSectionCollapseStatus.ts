import { useCollapsedSidebarSections } from '../../data/settings/userSettingsKeys';

/** A section's collapsed state and its setter. The state is a user setting, shared by all devices. */
export function useSidebarSectionCollapseStatus(section: string): [boolean, (isCollapsed: boolean) => void] {
  const [sections, setSections] = useCollapsedSidebarSections();
  return [sections[section] ?? false, (isCollapsed) => setSections({ ...sections, [section]: isCollapsed })];
}
