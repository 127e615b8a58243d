import type { Rectangle } from '../../DesktopShell';

export interface PageDisplaySettings {
  prefersDark: boolean;
  display: Rectangle;
  workArea: Rectangle;
}

/** A message from a page to the shell. */
export type PageMessage =
  /** The first message of each document. */
  | ['hello', hasFocus: boolean]
  /** The page can't start, because its bridge or one of its scripts is missing. */
  | ['failed']
  | ['display', PageDisplaySettings]
  | ['focus' | 'blur']
  | ['visibility', isVisible: boolean]
  /** The system has a network again. */
  | ['online']
  /** A key combination, using the key names of accelerators. */
  | ['keys', string[]]
  /** The page is unloading, either to navigate or because the window is closing. */
  | ['unload', isNavigation: boolean]
  | ['send', message: string, parameters: unknown[]]
  | ['request', id: string, message: string, parameters: unknown[]]
  | ['read', id: string, calls: [message: string, parameters: unknown[]][]];

/** The response to a read, which the page fetches by the read's ID. */
export interface ReadResponse {
  error: string | null;
  /** The value of each call. */
  values: unknown[];
}

/** A message from the shell to a page. */
export type ShellMessage =
  | ['message', message: string, parameters: unknown[]]
  | ['response', id: string, error: string | null, value: unknown];
