import type { ReactNode } from 'react';

export interface TabsTabProps {
  /** Its name among the tabs around it. */
  label: string;
  render: () => ReactNode;
}

/** Declares a tab of a `TabsReplacerContainer`, which draws it. */
export function TabsTab(_: TabsTabProps): null {
  return null;
}
