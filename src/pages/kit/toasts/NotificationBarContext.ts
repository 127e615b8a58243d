import { createContext, type MouseEvent, type ReactNode, useContext } from 'react';

export const NotificationBarTheme = { DEFAULT: 0, WARNING: 1, INFO: 2 } as const;
export type NotificationBarTheme = (typeof NotificationBarTheme)[keyof typeof NotificationBarTheme];

/** The content and options that one `NotificationBarOutlet` has registered. */
export interface NotificationBarOutletRecord {
  id: string;
  theme: NotificationBarTheme;
  element: ReactNode;
  isVisible: boolean;
  priority: 'normal' | 'high';
  onClick: ((event: MouseEvent) => void) | undefined;
  onClose: ((event: MouseEvent) => void) | undefined;
}

interface NotificationBarOutlets {
  setOutlet(outlet: NotificationBarOutletRecord): void;
  deleteOutlet(id: string): void;
}

export const NotificationBarContext = createContext<NotificationBarOutlets | null>(null);
export const NotificationBarVisibilityContext = createContext(false);

/** Whether the bar is visible and so takes up space at the top of the window. */
export function useNotificationBarVisibility(): boolean {
  return useContext(NotificationBarVisibilityContext);
}
