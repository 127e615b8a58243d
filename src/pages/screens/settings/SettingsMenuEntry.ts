import type { ComponentType, ReactNode } from 'react';
import type { MessageId } from '../../../i18n/MessageId';

export type SettingsMenuSection = 'account' | 'spaces' | 'preferences' | 'velmo';

/** A row of the main tab that opens its entry's tab. */
interface TabRow {
  readonly section: SettingsMenuSection;
  readonly icon: ReactNode;
  /** Defaults to the tab's title. */
  readonly title?: MessageId;
}

/** A row of the main tab that is conditional or does something other than open a tab. */
interface CustomRow {
  readonly section: SettingsMenuSection;
  readonly Component: ComponentType;
}

export interface SettingsMenuTab {
  readonly title: MessageId;
  readonly Content: ComponentType;
  /** Rendered at the end of the tab's header. */
  readonly HeaderAccessory?: ComponentType;
  /** Omitted for a tab that only another tab opens. */
  readonly row?: TabRow | CustomRow;
  /** Disables the back button while an authentication request is pending. */
  readonly isLockedWhilePending?: boolean;
  /** Clears the error of an earlier authentication request when the tab opens. */
  readonly resetsAuthError?: boolean;
}

/** A tab, or a row that has no tab. */
export type SettingsMenuEntry = SettingsMenuTab | { readonly row: CustomRow };

export function isTab(entry: SettingsMenuEntry | undefined): entry is SettingsMenuTab {
  return entry !== undefined && 'Content' in entry;
}
