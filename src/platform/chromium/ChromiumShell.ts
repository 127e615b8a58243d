import { release } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import { logError } from '../../base/logError';
import type {
  DesktopShell,
  MenuItem,
  NotificationOptions,
  SecretStorage,
  ShellNotification,
  ShellTray,
  ShellWindow,
  TrayImage,
  WindowOptions,
} from '../DesktopShell';
import { DesktopFeatures } from '../native/DesktopFeatures';
import type { NativeDesktop } from '../native/NativeDesktop';
import { DesktopDriver } from '../recorder/DesktopDriver';
import { DesktopRecorder } from '../recorder/DesktopRecorder';
import { serveRemoteDesktopDriver } from '../recorder/RemoteDesktopDriver';
import { createSecretStorage } from '../secrets/createSecretStorage';
import { readSystemKey } from '../secrets/readSystemKey';
import { FeedUpdater, type UpdateSettings } from '../updater/FeedUpdater';
import type { BackgroundFeatures } from './background/BackgroundFeatures';
import { ChromiumApp } from './ChromiumApp';
import { ChromiumDownloads, findDownloadsFolder } from './ChromiumDownloads';
import { ChromiumLauncher, type ChromiumLauncherOptions } from './ChromiumLauncher';
import { ChromiumMessages } from './ChromiumMessages';
import { ChromiumPages } from './ChromiumPages';
import { ChromiumWindow, type WindowHost } from './ChromiumWindow';
import { type DevToolsEvent, DevToolsPipe, type ProtocolObject } from './DevToolsPipe';
import { DisplaySettings } from './DisplaySettings';
import { NativeWindowLink } from './NativeWindowLink';
import type { PageMessage } from './page/PageMessage';
import { MAY_OPEN_WINDOW } from './page/watchPage';
import { preparePages } from './preparePages';
import { runMenuShortcut } from './runMenuShortcut';
import { removeUserTraces, requestUserTracesRemoval } from './userTraces';

export interface ChromiumShellOptions extends ChromiumLauncherOptions {
  /** Only one instance can run per data folder. */
  dataFolder: string;
  platform: 'darwin' | 'win32';
  /**
   * The bridge's source code. It runs with the variable `channel` in scope, before the page's own scripts.
   */
  bridge: string;
  /** The key for encrypting secrets on systems without a keychain. */
  secretKey?: string;
  /** Runs after the single-instance lock is acquired. If it rejects, so does `requestSingleInstanceLock`. */
  beforeLaunch?: () => Promise<void>;
  /** Without it, the tray, notifications, global shortcuts and the login item are only recorded. */
  loadNativeDesktop?: () => Promise<NativeDesktop | undefined>;
  updates?: UpdateSettings;
  /** Defaults to the user's folder for downloads. */
  downloadsFolder?: string;
  /** The milliseconds for which a page may be silent while it starts. After that, it counts as crashed. */
  pageStartTimeout?: number;
  /** Defaults to `process.exit`. */
  exit?: (code: number) => void;
}

/** The browser is killed if it takes longer than this many milliseconds to exit. */
const BROWSER_EXIT_TIMEOUT = 5000;
/**
 * In milliseconds. This keeps an unresponsive page from preventing the application from quitting. A page that is only
 * busy, for example while the computer shuts down, still gets to save what has just been typed.
 */
const PAGE_HIDE_TIMEOUT = 5000;
/** In milliseconds after the first paint. The page needs the main process until it has read its records. */
const NATIVE_DESKTOP_DELAY = 500;

/** In milliseconds. On a busy machine, Chromium can need ten seconds to start a page's process. */
const PAGE_START_TIMEOUT = 30_000;

/** The DevTools protocol IDs of a window that Chromium has opened. */
interface OpenedWindow {
  targetId: string;
  sessionId: string;
}

/** Implements the shell with Chromium. `DesktopFeatures` adds what a browser lacks, such as the tray. */
export class ChromiumShell implements DesktopShell {
  readonly platform: 'darwin' | 'win32';
  readonly osVersion = release();
  readonly app: ChromiumApp;
  readonly messages: ChromiumMessages;
  readonly pages: ChromiumPages;
  readonly downloads: ChromiumDownloads;
  readonly secrets: SecretStorage;
  readonly theme: DesktopShell['theme'];
  readonly screen: DesktopShell['screen'];
  readonly recorder = new DesktopRecorder();
  /** Lets tests simulate user actions outside the pages. */
  readonly driver: DesktopDriver;
  readonly power = this.recorder.power;
  readonly shortcuts: DesktopShell['shortcuts'];
  readonly updater: DesktopShell['updater'];
  readonly native = this.recorder.native;

  private readonly _pipe = new DevToolsPipe();
  private readonly _features: DesktopFeatures;
  private readonly _launcher: ChromiumLauncher;
  private readonly _displaySettings: DisplaySettings;
  private readonly _host: WindowHost;
  private readonly _windows = new Set<ChromiumWindow>();
  /** Requested windows that are not open yet. They are matched to new targets by their initial URL. */
  private readonly _awaitedWindows: { url: string; resolve: (opened: OpenedWindow) => void }[] = [];
  private readonly _profileFolder: string;
  private _background: BackgroundFeatures | undefined;
  private _hasFirstWindow = false;
  private _earlyWindow: Promise<OpenedWindow> | undefined;

  constructor(options: ChromiumShellOptions) {
    const { platform, dataFolder, bridge, isHeadless = false } = options;
    this.platform = platform;
    const { loadNativeDesktop: load } = options;
    this._features = new DesktopFeatures(this.recorder, load && (() => this._loadDesktop(load)));
    this.shortcuts = this._features.shortcuts;
    this._profileFolder = options.profileFolder;
    this._launcher = new ChromiumLauncher(options, this._pipe);
    this._displaySettings = DisplaySettings.create(join(dataFolder, 'surroundings.json'));
    this._host = {
      pipe: this._pipe,
      isHeadless,
      preparation: preparePages({ platform, osVersion: this.osVersion, isHeadless, bridge }),
      startTimeout: options.pageStartTimeout ?? PAGE_START_TIMEOUT,
      getWorkArea: () => this._displaySettings.state.workArea,
      confirmDialog: (message) => this.recorder.confirmDialog(message),
      isHoldingMessages: () => this.messages.isHeld,
      receive: (sender, message) => this._receive(sender, message),
    };
    this.messages = new ChromiumMessages(() => this._windows);
    this.messages.onRead(MAY_OPEN_WINDOW, (sender, url) =>
      (sender as ChromiumWindow).allowsChildWindow(String(url)),
    );
    this.pages = new ChromiumPages(this._pipe, (frameId) => this._findWindow('targetId', frameId));
    this.downloads = new ChromiumDownloads(this._pipe, options.downloadsFolder ?? findDownloadsFolder(), () =>
      this._findPageSession(),
    );
    this.secrets = createSecretStorage({ readSystemKey, secretKey: options.secretKey });
    const displaySettings = this._displaySettings;
    this.theme = {
      get prefersDark() {
        return displaySettings.state.prefersDark;
      },
      on: (_event, listener) => displaySettings.onThemeChange(listener),
    };
    this.screen = {
      primaryWorkArea: () => displaySettings.state.workArea,
      displayAtPointer: () => displaySettings.state.display,
    };
    this.app = new ChromiumApp({
      dataFolder,
      platform,
      isHeadless,
      recorder: this.recorder,
      features: this._features,
      beforeLaunch: options.beforeLaunch,
      start: () => this._start(),
      dispatchPageHide: () => this.letPagesSave(),
      end: () => this._end(),
      exit: options.exit ?? ((code) => process.exit(code)),
    });
    const folder = join(dataFolder, 'updates');
    this.updater =
      options.updates && FeedUpdater.create({ ...options.updates, app: this.app, platform, folder });
    this.driver = new DesktopDriver({
      recorder: this.recorder,
      app: this.app,
      getWindows: () => this.getWindows(),
    });
    serveRemoteDesktopDriver(this.driver);
  }

  get notificationButtonLimit(): number {
    return this._features.notificationButtonLimit;
  }

  /** Resolves once Chromium responds, or to false if it has exited without that, for example for lack of a display. */
  async hasStarted(): Promise<boolean> {
    return this._pipe.send('Browser.getVersion').then(
      () => true,
      () => false,
    );
  }

  holdMessages(): () => void {
    return this.messages.hold();
  }

  async createWindow(options: WindowOptions): Promise<ShellWindow> {
    await this.app.whenReady();
    const early = options.isOwnPage === false ? undefined : this._earlyWindow;
    const isFirst = options.isOwnPage !== false && !this._hasFirstWindow;
    const link = new NativeWindowLink(this._features, this._pipe, options, isFirst);
    const window = new ChromiumWindow(options, this._host, link, early !== undefined);
    this._windows.add(window);
    window.on('closed', () => this._windows.delete(window));
    if (isFirst) {
      this._hasFirstWindow = true;
      this._earlyWindow = undefined;
      this._rememberStart(window);
      window.on('ready-to-show', () => setTimeout(() => this._features.load(), NATIVE_DESKTOP_DELAY).unref());
    }
    if (window.isOwnPage && !window.isVisible && !isFirst) await link.prepareHidden();
    const opened = early?.then(({ targetId, sessionId }) => window.attach(targetId, sessionId));
    (opened ?? this._open(window)).catch((error) => {
      logError(error, 'ChromiumShell#createWindow()');
      window.handleClosed();
    });
    return window;
  }

  async canCreateHiddenWindows(): Promise<boolean> {
    return (await this._features.loaded)?.windows?.startNextHidden !== undefined;
  }

  letPagesSave(): Promise<unknown> {
    const saved = Promise.allSettled([...this._windows].map((window) => window.dispatchPageHide()));
    return Promise.race([saved, wait(PAGE_HIDE_TIMEOUT, undefined, { ref: false })]);
  }

  forgetUser(): void {
    requestUserTracesRemoval(this._profileFolder);
  }

  getWindows(): readonly ShellWindow[] {
    return [...this._windows];
  }

  createTray(options: { icon: TrayImage; tooltip: string }): ShellTray {
    return this._features.createTray(options, () => this.app.requestQuit());
  }

  setApplicationMenu(menu: MenuItem[]): void {
    this.recorder.applicationMenu = menu;
  }

  setDockBadge(text: string): void {
    this.recorder.dockBadge = text;
  }

  setDockVisible(isVisible: boolean): void {
    this.recorder.isDockVisible = isVisible;
  }

  showNotification(options: NotificationOptions): ShellNotification {
    return this._features.showNotification(options);
  }

  /** Opens the first window together with Chromium, unless the application started hidden the last time. */
  private _start(): void {
    this._pipe.onEvent = (event) => this._handleEvent(event);
    this._pipe.sendAndForget('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    });
    this.pages.start();
    this.downloads.start();
    // If the application was killed after the sign-out, this is still to be done.
    this._removeUserTraces();
    const url = this._displaySettings.state.startsHidden ? undefined : this._launcher.firstUrl;
    if (url) this._earlyWindow = this._awaitWindow(url);
    this._launcher.start(url, this._displaySettings.state.workArea);
    void this._pipe.ended.then((error) => {
      const hasStarted = this._pipe.hasReceived;
      if (!hasStarted) console.error(this._launcher.explainFailure(error));
      else if (error) logError(error, 'ChromiumShell');
      this.app.quit(error || !hasStarted ? 1 : 0);
    });
  }

  private async _loadDesktop(load: () => Promise<NativeDesktop | undefined>): Promise<NativeDesktop> {
    const [desktop, { BackgroundFeatures }] = await Promise.all([
      load(),
      import('./background/BackgroundFeatures'),
    ]);
    this._background = new BackgroundFeatures(this._pipe, this.pages);
    return this._background.addTo(desktop);
  }

  private async _end(): Promise<void> {
    this._features.destroy();
    await this._background?.end();
    if (!this._pipe.isStarted) return;
    this._pipe.sendAndForget('Browser.close');
    const timer = setTimeout(() => this._pipe.kill(), BROWSER_EXIT_TIMEOUT);
    await this._pipe.ended;
    clearTimeout(timer);
    this._removeUserTraces();
  }

  private _removeUserTraces(): void {
    try {
      removeUserTraces(this._profileFolder);
    } catch (error) {
      // Another program may be reading a file. The next start tries again.
      logError(error, 'ChromiumShell#_removeUserTraces()');
    }
  }

  /** Saves whether the first window ends up visible. The next launch only opens a window early if it was. */
  private _rememberStart(window: ChromiumWindow): void {
    window.on('ready-to-show', () => {
      // Deferred because the application shows the window in its own "ready-to-show" listener.
      setImmediate(() => this._displaySettings.update({ startsHidden: !window.isVisible }));
    });
  }

  private async _open(window: ChromiumWindow): Promise<void> {
    // Attach synchronously when Chromium reports the window. Its first requests follow immediately and must
    // go through the window's navigation rule.
    this._awaitedWindows.push({
      url: window.initialUrl,
      resolve: ({ targetId, sessionId }) => window.attach(targetId, sessionId),
    });
    if (window.isOwnPage) await this._launcher.openWindow(window.initialUrl);
    else await this._openForeignWindow(window);
  }

  /**
   * Uses a separate browser context, so that a third-party page's cookies and cache are discarded on close.
   */
  private async _openForeignWindow(window: ChromiumWindow): Promise<void> {
    const { browserContextId } = await this._pipe.send('Target.createBrowserContext', {
      disposeOnDetach: true,
    });
    window.on('closed', () => this._pipe.sendAndForget('Target.disposeBrowserContext', { browserContextId }));
    const { width, height } = window.getBounds();
    const options = { url: window.initialUrl, browserContextId, newWindow: true, width, height };
    await this._pipe.send('Target.createTarget', options);
  }

  private _awaitWindow(url: string): Promise<OpenedWindow> {
    return new Promise((resolve) => this._awaitedWindows.push({ url, resolve }));
  }

  private _findWindow(key: 'targetId' | 'sessionId', value: string): ChromiumWindow | undefined {
    return [...this._windows].find((window) => window[key] === value);
  }

  private _findPageSession(): string | undefined {
    return [...this._windows].find(({ isOwnPage, sessionId }) => isOwnPage && sessionId)?.sessionId;
  }

  private _handleEvent(event: DevToolsEvent): void {
    const { method, params, sessionId } = event;
    if (method === 'Fetch.requestPaused') void this.pages.handlePaused(params);
    else if (method === 'Target.attachedToTarget') this._handleNewTarget(params);
    else if (method.startsWith('Browser.download')) this.downloads.handleEvent(event);
    else if (method === 'Target.detachedFromTarget') {
      this._findWindow('sessionId', params.sessionId)?.handleClosed();
    } else if (sessionId) this._findWindow('sessionId', sessionId)?.handleEvent(event);
  }

  private _handleNewTarget({ targetInfo, sessionId }: ProtocolObject): void {
    const { targetId, url: targetUrl, openerId } = targetInfo;
    const index = this._awaitedWindows.findIndex(({ url }) => url === targetUrl);
    if (index >= 0) {
      this._awaitedWindows.splice(index, 1)[0]?.resolve({ targetId, sessionId });
      return;
    }
    const opener = openerId && this._findWindow('targetId', openerId);
    // Without an opener or a URL, Chromium opens the window itself, for example for a file dropped on an embedded page.
    const isBrowserWindow = !openerId && targetUrl === '';
    const isRefused = isBrowserWindow || (opener && !opener.allowsOpenedWindow(targetInfo));
    // Even a refused window must be resumed, because its opener stays frozen if it is closed while paused.
    this._pipe.sendAndForget('Runtime.runIfWaitingForDebugger', {}, sessionId);
    if (isRefused) this._pipe.sendAndForget('Target.closeTarget', { targetId });
  }

  private _receive(sender: ChromiumWindow, message: PageMessage): void {
    switch (message[0]) {
      case 'display': {
        const { workArea } = this._displaySettings.state;
        this._displaySettings.update(message[1]);
        if (!isDeepStrictEqual(workArea, message[1].workArea)) sender.handleWorkAreaChange();
        break;
      }
      case 'hello':
        if (message[1]) this._moveFocusTo(sender);
        break;
      case 'focus':
        this._moveFocusTo(sender);
        break;
      case 'blur':
        sender.setFocused(false);
        break;
      case 'keys':
        this._handleKeys(sender, message[1]);
        break;
      default:
        this.messages.receive(sender, message);
    }
  }

  private _handleKeys(window: ChromiumWindow, keys: string[]): void {
    if (this.recorder.pressShortcut(keys.join('+'))) return;
    const menu = [...this.recorder.applicationMenu, ...window.menu];
    runMenuShortcut(menu, keys, { platform: this.platform, app: this.app, window });
  }

  private _moveFocusTo(window: ChromiumWindow): void {
    for (const other of this._windows) if (other !== window) other.setFocused(false);
    window.setFocused(true);
  }
}
