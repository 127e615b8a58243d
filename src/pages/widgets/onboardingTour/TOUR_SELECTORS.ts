/** The values of the `data-tour` attribute, which marks what the tour points at. */
export const TOUR_SELECTORS = {
  Sidebar: 'sidebar',
  SidebarLists: 'sidebar-lists',
  SidebarWorkspace: 'sidebar-workspace',
  BoardSection: 'board-section',
  BoardQuickAdd: 'board-quick-add',
  TeamMembers: 'teammembers',
} as const;

export type TourAnchor = (typeof TOUR_SELECTORS)[keyof typeof TOUR_SELECTORS];

export function getTourSelector(anchor: TourAnchor): string {
  return `[data-tour="${anchor}"]`;
}
