import type {
  NotificationOptions,
  ShellNotification,
  ShellTray,
  TrayImage,
  Unsubscribe,
  WindowOptions,
} from '../DesktopShell';

/**
 * The desktop features that Chromium lacks, as one operating system provides them. A feature that the system
 * doesn't have, or that could not be reached at start, is left out, and the shell falls back to its own.
 */
export interface NativeDesktop {
  createTray?(options: { icon: TrayImage; tooltip: string }): ShellTray;
  /** Left out on systems that always display the tray. */
  readonly trayHost?: NativeTrayHost;
  readonly shortcuts?: NativeShortcuts;
  readonly windows?: NativeWindows;
  readonly notifications?: NativeNotifications;
  readonly screenLock?: NativeScreenLock;
  readonly loginItem?: NativeLoginItem;
  destroy(): void;
}

export interface NativeDesktopOptions {
  /** The program and arguments that start the application at login. */
  launchCommand: readonly string[];
  /** Prints one line that says which feature is unavailable and why. */
  onUnavailable(text: string): void;
}

/** The program that displays tray icons. It can start after the application, and it can exit. */
export interface NativeTrayHost {
  readonly isRunning: boolean;
  on(event: 'change', listener: () => void): Unsubscribe;
}

export interface NativeShortcuts {
  /** Resolves to false if another program holds the accelerator or the keyboard has no such key. */
  register(accelerator: string, onPress: () => void): Promise<boolean>;
  unregister(accelerator: string): void;
}

export type WindowStyle = Pick<
  WindowOptions,
  | 'isShown'
  | 'isFrameless'
  | 'isResizable'
  | 'isAlwaysOnTop'
  | 'isOnAllWorkspaces'
  | 'skipTaskbar'
  | 'takesFocus'
  | 'minWidth'
  | 'minHeight'
>;

export interface NativeWindows {
  /** Keeps the browser's next window from being displayed before it is claimed. `signal` ends the wait for it. */
  startNextHidden?(browserPid: number, signal: AbortSignal): void;
  /**
   * Waits for a top-level window of the browser process that has not been claimed yet, and applies the style
   * to it. Resolves to undefined if none appears, or if `signal` reports that the awaited window has closed.
   */
  claim(browserPid: number, style: WindowStyle, signal?: AbortSignal): Promise<NativeWindow | undefined>;
}

export interface NativeWindow {
  show(): Promise<void>;
  /** Removes the window from the screen and from the taskbar. */
  hide(): Promise<void>;
  /** Brings the window in front of other programs and gives it the keyboard focus. */
  raise(): Promise<void>;
}

export interface NativeNotifications {
  /** How many buttons one notification can have. */
  readonly buttonLimit: number;
  show(options: NotificationOptions): ShellNotification;
}

export interface NativeScreenLock {
  readonly isLocked: boolean;
  on(event: 'change', listener: () => void): Unsubscribe;
}

export interface NativeLoginItem {
  isEnabled(): boolean;
  setEnabled(isEnabled: boolean): void;
}
