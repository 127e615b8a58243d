import type { ReactNode } from 'react';

export interface TabsTabProps {
  /** Identifies the tab; the container compares it with its `active` prop. */
  label: string;
  render: () => ReactNode;
}

/** Declares a tab. It renders nothing itself; `TabsReplacerContainer` reads its props. */
export function TabsTab(_: TabsTabProps): null {
  return null;
}
