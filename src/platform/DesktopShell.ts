/** The interface through which the main process uses windows, menus, the tray and other desktop features. */
export interface DesktopShell {
  /** The platform whose conventions are followed: "darwin" for macOS or "win32" for Windows. */
  readonly platform: 'darwin' | 'win32';
  readonly osVersion: string;
  readonly app: ShellApp;
  readonly messages: ShellMessages;
  readonly pages: ShellPages;
  readonly downloads: ShellDownloads;
  readonly theme: { readonly prefersDark: boolean; on(event: 'change', listener: () => void): Unsubscribe };
  readonly screen: { primaryWorkArea(): Size; displayAtPointer(): Rectangle };
  readonly power: {
    idleState(): 'active' | 'idle' | 'locked';
    on(event: 'unlock' | 'lock' | 'resume', listener: () => void): Unsubscribe;
  };
  readonly shortcuts: {
    /** Returns false if the accelerator is invalid or already taken. */
    register(accelerator: string, onPress: () => void): boolean;
    unregister(accelerator: string): void;
  };
  readonly secrets: SecretStorage;
  /** Undefined if this installation can't update itself. */
  readonly updater: ShellUpdater | undefined;
  /** Features that need native code on the host system. */
  readonly native: {
    ping(): void;
    requestReview(): void;
    signInWithApple(): Promise<{ code: string; displayName?: string }>;
  };
  /**
   * Lets the pages save what is being typed. Resolves after their messages have arrived, or after a few seconds if a
   * page doesn't respond.
   */
  letPagesSave(): Promise<unknown>;
  /** Deletes everything that the browser has stored for the user except `localStorage`, as soon as it has exited. */
  forgetUser(): void;
  /** Keeps the pages' messages until the returned function is called. */
  holdMessages(): () => void;
  createWindow(options: WindowOptions): Promise<ShellWindow>;
  /**
   * Resolves once the tray and the other native features have loaded, which is after the first window has rendered. It
   * tells whether a window with `isShown: false` stays off the screen from the start.
   */
  canCreateHiddenWindows(): Promise<boolean>;
  getWindows(): readonly ShellWindow[];
  createTray(options: { icon: TrayImage; tooltip: string }): ShellTray;
  /** Sets the menu bar on macOS. */
  setApplicationMenu(menu: MenuItem[]): void;
  /** Sets the badge on the macOS dock icon. An empty string removes it. */
  setDockBadge(text: string): void;
  /** Shows or hides the macOS dock icon. */
  setDockVisible(isVisible: boolean): void;
  showNotification(options: NotificationOptions): ShellNotification;
  /** How many buttons one notification can have. Further buttons are not shown. */
  readonly notificationButtonLimit: number;
}

export type Unsubscribe = () => void;

export interface Size {
  width: number;
  height: number;
}

export interface Rectangle extends Size {
  x: number;
  y: number;
}

export interface ShellApp {
  /**
   * Resolves to false if another instance is using the same data folder. That instance is notified of this
   * launch, and the caller must quit.
   */
  requestSingleInstanceLock(): Promise<boolean>;
  whenReady(): Promise<void>;
  on(event: 'second-instance', listener: (commandLine: string[]) => void): Unsubscribe;
  on(event: 'activate' | 'before-quit', listener: () => void): Unsubscribe;
  on(event: 'open-url', listener: (url: string) => void): Unsubscribe;
  /** The user wants to quit, for example with the tray's menu. A listener can call `preventDefault` and ask first. */
  on(event: 'quit-request', listener: (event: { preventDefault(): void }) => void): Unsubscribe;
  quit(): void;
  /** Quits unless a "quit-request" listener prevents it. */
  requestQuit(): void;
  /** Makes the application restart after it quits. Does not quit by itself. */
  relaunch(): void;
  /** Opens the URL with the system's default handler. Resolves to false if it cannot be opened. */
  openExternal(url: string): Promise<boolean>;
  /** Asks the system to pass URLs of this scheme to the application. */
  registerScheme(scheme: string): void;
  /** Whether that has worked, so that a redirect in the user's browser can reach the application. */
  handlesScheme(scheme: string): boolean;
  /** Sets the ID under which Windows groups the application's windows and notifications. */
  setUserModelId(id: string): void;
  getLoginItem(): { openAtLogin: boolean };
  setLoginItem(item: { openAtLogin: boolean; openAsHidden: boolean }): void;
  microphoneAccess(): 'not-determined' | 'granted' | 'denied' | 'restricted' | 'unknown';
}

/** IPC with the pages. Messages are only accepted from the top frame of the application's own pages. */
export interface ShellMessages {
  onSend(message: string, handler: (sender: ShellWindow, ...parameters: unknown[]) => void): Unsubscribe;
  /** Handles a blocking read. The handler must return its result synchronously, which can be `EncodedData`. */
  onRead(message: string, handler: (sender: ShellWindow, ...parameters: unknown[]) => unknown): Unsubscribe;
  onRequest(
    message: string,
    handler: (sender: ShellWindow, ...parameters: unknown[]) => unknown,
  ): Unsubscribe;
  /** Sends a message to every window whose page has not been destroyed or crashed. */
  broadcast(message: string, ...parameters: unknown[]): void;
}

export interface PageRequest {
  url: string;
  method: string;
}

export interface PageResponse {
  status: number;
  headers: Record<string, string>;
  body: Uint8Array | string;
}

export interface ShellPages {
  /** Sets the handler for all requests to `https://localhost/`. Other requests go to the network. */
  serve(handler: (request: PageRequest) => Promise<PageResponse>): void;
  /**
   * Gets the response for a page, and for the files that its HTML names, ahead of the page's first request for them.
   */
  prepare(url: string): Promise<void>;
  /** Sets the rule that grants or denies each permission. Without a rule, all permissions are denied. */
  setPermissionRule(rule: (request: PermissionRequest) => boolean): void;
  /** Allows the application's pages to connect to a service on this computer. */
  allowLoopback(): Promise<void>;
}

/** Pages download files into one folder, which the user's file manager shows as the one for downloads. */
export interface ShellDownloads {
  on(event: 'end', listener: (download: EndedDownload) => void): Unsubscribe;
  /** Shows the folder in the file manager. Resolves to false if that fails. */
  openFolder(): Promise<boolean>;
}

export interface EndedDownload {
  /** The file's name, which can differ from the requested one. */
  name: string;
  /** The folder's name. */
  folder: string;
  /** False if the user has cancelled the download or the file could not be written. */
  isSaved: boolean;
}

export interface PermissionRequest {
  /** The URL of the requesting page. */
  url: string;
  permission: 'audio' | 'video' | string;
}

export interface WindowOptions {
  url: string;
  title: string;
  width: number;
  height: number;
  minWidth?: number;
  minHeight?: number;
  x?: number;
  y?: number;
  backgroundColor?: string;
  isShown?: boolean;
  isFrameless?: boolean;
  isResizable?: boolean;
  isAlwaysOnTop?: boolean;
  isOnAllWorkspaces?: boolean;
  /** Has no effect in Chromium, whose windows are always opaque. */
  isTransparent?: boolean;
  skipTaskbar?: boolean;
  /** Set to false for a window that leaves the keyboard focus where it is when it appears. A click still focuses it. */
  takesFocus?: boolean;
  /**
   * Set to false for third-party pages, such as a sign-in page. They get no bridge, and their cookies are
   * discarded when the window closes.
   */
  isOwnPage?: boolean;
}

export interface ShellWindow {
  readonly id: string;
  readonly isDestroyed: boolean;
  readonly isVisible: boolean;
  readonly isFocused: boolean;
  readonly isFullScreen: boolean;
  readonly isMinimized: boolean;
  /** True from the "crashed" event until the window loads a page again. */
  readonly isPageCrashed: boolean;
  readonly url: string;
  show(): void;
  hide(): void;
  focus(): void;
  /** Closes the window unless a "close" listener calls `preventDefault`. */
  close(): void;
  destroy(): void;
  minimize(): void;
  setFullScreen(isFullScreen: boolean): void;
  setBounds(bounds: Partial<Rectangle>): void;
  getBounds(): Rectangle;
  setMenu(menu: MenuItem[]): void;
  /** Sends a message to this window's page only. */
  send(message: string, ...parameters: unknown[]): void;
  load(url: string): void;
  /** Applies the command to the focused text field, as a menu of the system would. */
  edit(command: 'cut' | 'copy' | 'paste' | 'selectAll'): void;
  /** The rule is called for each navigation to another document, and returns false to cancel it. */
  setNavigationRule(rule: (url: string) => boolean): void;
  /**
   * The rule is called when the page opens a window. "child" allows it, without a bridge; "refuse" blocks it.
   */
  setChildWindowRule(rule: (url: string) => 'child' | 'refuse'): void;
  on(event: 'close', listener: (event: { preventDefault(): void }) => void): Unsubscribe;
  on(event: 'navigate', listener: (url: string) => void): Unsubscribe;
  /**
   * "crashed" also means that the page could not start. "online" means that the system has a network again.
   */
  on(
    event:
      | 'ready-to-show'
      | 'closed'
      | 'focus'
      | 'blur'
      | 'show'
      | 'hide'
      | 'leave-full-screen'
      | 'crashed'
      | 'online',
    listener: () => void,
  ): Unsubscribe;
}

export interface MenuItem {
  label?: string;
  type?: 'normal' | 'separator' | 'checkbox' | 'radio' | 'submenu';
  role?: string;
  accelerator?: string;
  isChecked?: boolean;
  isEnabled?: boolean;
  isVisible?: boolean;
  submenu?: MenuItem[];
  onClick?: () => void;
}

/**
 * A black icon with transparency, which the system tints. `single` and `double` are data URLs of a 16-pixel
 * and a 32-pixel PNG.
 */
export interface TrayImage {
  name: string;
  single: string;
  double: string;
}

export interface ShellTray {
  setIcon(icon: TrayImage): void;
  setTitle(title: string): void;
  setMenu(menu: MenuItem[]): void;
  popUpMenu(menu: MenuItem[]): void;
  getBounds(): Rectangle;
  /** "menu-open" fires just before the menu is shown, so a listener can still update the menu. */
  on(event: 'click' | 'right-click' | 'double-click' | 'menu-open', listener: () => void): Unsubscribe;
  destroy(): void;
}

export interface NotificationOptions {
  title: string;
  body: string;
  /** On Windows, this XML replaces the title and body. */
  toastXml?: string;
  buttons?: string[];
  isSilent?: boolean;
}

export interface ShellNotification {
  on(event: 'click' | 'close', listener: () => void): Unsubscribe;
  on(event: 'button', listener: (index: number) => void): Unsubscribe;
  close(): void;
}

export interface SecretStorage {
  /** If false, encrypted secrets cannot be decrypted after the process exits. */
  readonly isPersistent: boolean;
  encrypt(text: string): string;
  /** Returns undefined if the data is corrupt or was encrypted with a different key. */
  decrypt(cipher: string): string | undefined;
}

export interface ShellUpdater {
  /** Whether a downloaded update is installed when the application quits. */
  installsOnQuit: boolean;
  /** Resolves to undefined if no other version is offered. An update downloaded earlier is then discarded. */
  check(): Promise<AvailableUpdate | undefined>;
  /** Rejects without quitting if there is no intact update or the installer can't be started. */
  quitAndInstall(): Promise<void>;
  on(event: 'before-quit-for-update', listener: () => void): Unsubscribe;
}

export interface AvailableUpdate {
  readonly version: string;
  /** Resolves when the update is ready to install. Rejects if the package is corrupt. */
  download(): Promise<void>;
}
