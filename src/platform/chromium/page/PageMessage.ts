import type { DisplaySettingsState } from '../DisplaySettings';

export type PageDisplaySettings = Omit<DisplaySettingsState, 'startsHidden'>;

/** What a page tells its shell. */
export type PageMessage =
  /** The first message of each document. */
  | ['hello', hasFocus: boolean]
  | ['display', PageDisplaySettings]
  | ['focus' | 'blur']
  | ['visibility', isVisible: boolean]
  /** Pressed together, by the names that accelerators give them. */
  | ['keys', string[]]
  /** Another page comes in this window, or none: the window closes. */
  | ['unload', isNavigation: boolean]
  | ['send', message: string, parameters: unknown[]]
  | ['request' | 'read', id: string, message: string, parameters: unknown[]];

/** What the shell tells a page. */
export type ShellMessage =
  | ['message', message: string, parameters: unknown[]]
  | ['response', id: string, error: string | null, value: unknown];
