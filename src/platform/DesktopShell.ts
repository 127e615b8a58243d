/** All that the main process asks of the desktop. */
export interface DesktopShell {
  /** The desktop it plays: "darwin" for macOS, "win32" for Windows. */
  readonly platform: 'darwin' | 'win32';
  readonly osVersion: string;
  readonly app: ShellApp;
  readonly messages: ShellMessages;
  readonly pages: ShellPages;
  readonly theme: { readonly prefersDark: boolean; on(event: 'change', listener: () => void): Unsubscribe };
  readonly screen: { primaryWorkArea(): Size; displayAtPointer(): Rectangle };
  readonly power: {
    /** "locked" while the screen is locked. */
    idleState(): 'active' | 'idle' | 'locked';
    on(event: 'unlock' | 'lock' | 'resume', listener: () => void): Unsubscribe;
  };
  readonly shortcuts: {
    /** False when the text cannot be parsed or another program holds it. */
    register(accelerator: string, onPress: () => void): boolean;
    unregister(accelerator: string): void;
  };
  readonly secrets: SecretStorage;
  readonly updater: ShellUpdater;
  /** The host's native module. */
  readonly native: {
    ping(): void;
    requestReview(): void;
    /** The system's own web sign-in sheet; gives the redirect address. */
    authenticate(url: string, callbackScheme: string): Promise<string>;
    signInWithApple(): Promise<{ code: string; displayName?: string }>;
  };
  createWindow(options: WindowOptions): Promise<ShellWindow>;
  getWindows(): readonly ShellWindow[];
  createTray(options: { icon: TrayImage; tooltip: string }): ShellTray;
  /** macOS: the bar at the top of the screen. */
  setApplicationMenu(menu: MenuItem[]): void;
  /** macOS: the count on the dock icon, "" for none. */
  setDockBadge(text: string): void;
  /** macOS: whether the dock shows the icon. */
  setDockVisible(isVisible: boolean): void;
  showNotification(options: NotificationOptions): ShellNotification;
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
  /** False when another instance on the same data folder runs: it is told of this launch, and this one must end. */
  requestSingleInstanceLock(): Promise<boolean>;
  whenReady(): Promise<void>;
  on(event: 'second-instance', listener: (commandLine: string[]) => void): Unsubscribe;
  on(event: 'activate' | 'before-quit', listener: () => void): Unsubscribe;
  on(event: 'open-url', listener: (url: string) => void): Unsubscribe;
  quit(): void;
  /** The application starts again once it has quit. */
  relaunch(): void;
  /** With the system's own handler; false when the system refuses the address. */
  openExternal(url: string): Promise<boolean>;
  registerScheme(scheme: string): void;
  getLoginItem(): { openAtLogin: boolean };
  setLoginItem(item: { openAtLogin: boolean; openAsHidden: boolean }): void;
  microphoneAccess(): 'not-determined' | 'granted' | 'denied' | 'restricted' | 'unknown';
}

/** Messages come only from the top frame of the application's own windows at its own origin. */
export interface ShellMessages {
  onSend(message: string, handler: (sender: ShellWindow, ...parameters: unknown[]) => void): Unsubscribe;
  /** Answers before it returns. */
  onRead(message: string, handler: (sender: ShellWindow, ...parameters: unknown[]) => unknown): Unsubscribe;
  onRequest(
    message: string,
    handler: (sender: ShellWindow, ...parameters: unknown[]) => unknown,
  ): Unsubscribe;
  /** To every window whose page is neither destroyed nor crashed. */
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
  /** Answers every request below `https://localhost/`; the shell lets all others through to the network. */
  serve(handler: (request: PageRequest) => Promise<PageResponse>): void;
  /** Asked for each permission that a page wants; without a rule every one is refused. */
  setPermissionRule(rule: (request: PermissionRequest) => boolean): void;
  /** Lets the application's pages reach a service on this machine. */
  allowLoopback(): Promise<void>;
}

export interface PermissionRequest {
  /** The page's address. */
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
  skipTaskbar?: boolean;
  /** False for pages of other makers, such as a sign-in page: no bridge, and cookies that go with the window. */
  isOwnPage?: boolean;
}

export interface ShellWindow {
  readonly id: string;
  readonly isDestroyed: boolean;
  readonly isVisible: boolean;
  readonly isFocused: boolean;
  readonly isFullScreen: boolean;
  readonly isMinimized: boolean;
  readonly url: string;
  show(): void;
  hide(): void;
  focus(): void;
  /** Asks: a listener of "close" can refuse. */
  close(): void;
  destroy(): void;
  minimize(): void;
  setFullScreen(isFullScreen: boolean): void;
  setBounds(bounds: Partial<Rectangle>): void;
  getBounds(): Rectangle;
  setMenu(menu: MenuItem[]): void;
  /** To this window's page only. */
  send(message: string, ...parameters: unknown[]): void;
  load(url: string): void;
  /** Decides over every navigation to another document; false cancels it. */
  setNavigationRule(rule: (url: string) => boolean): void;
  /** "child" opens a window of its own without a bridge, "refuse" opens nothing. */
  setChildWindowRule(rule: (url: string) => 'child' | 'refuse'): void;
  on(event: 'close', listener: (event: { preventDefault(): void }) => void): Unsubscribe;
  on(event: 'navigate', listener: (url: string) => void): Unsubscribe;
  on(
    event: 'ready-to-show' | 'closed' | 'focus' | 'blur' | 'show' | 'hide' | 'leave-full-screen' | 'crashed',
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

/** One glyph in black with alpha, which the system tints: data addresses of a 16 and a 32 pixel PNG. */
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
  /** "menu-open": the menu is about to show; what changes now is seen. */
  on(event: 'click' | 'right-click' | 'double-click' | 'menu-open', listener: () => void): Unsubscribe;
  destroy(): void;
}

export interface NotificationOptions {
  title: string;
  body: string;
  /** Windows shows this description in place of title and body. */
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
  /** False: secrets live only until the process ends. */
  readonly isPersistent: boolean;
  encrypt(text: string): string;
  /** Undefined when it was written with another key or is damaged. */
  decrypt(cipher: string): string | undefined;
}

export interface ShellUpdater {
  readonly isSupported: boolean;
  check(): Promise<void>;
  quitAndInstall(): void;
  on(event: 'checked' | 'downloaded', listener: () => void): Unsubscribe;
  on(event: 'error', listener: (error: unknown) => void): Unsubscribe;
}
