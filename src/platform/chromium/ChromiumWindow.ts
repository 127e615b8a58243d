import { randomUUID } from 'node:crypto';
import type { EncodedData } from '../../base/EncodedData';
import { logError } from '../../base/logError';
import type { MenuItem, Rectangle, ShellWindow, Unsubscribe, WindowOptions } from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import { BlockingReads } from './BlockingReads';
import { createBlankUrl } from './ChromiumLauncher';
import { encodeMessage, type MessageWindow } from './ChromiumMessages';
import type { DevToolsEvent, DevToolsPipe } from './DevToolsPipe';
import type { NativeWindowLink } from './NativeWindowLink';
import { PageConnection, type PagePreparation } from './PageConnection';
import { PageStartWatch } from './PageStartWatch';
import type { PageMessage } from './page/PageMessage';
import { WindowPlacement } from './WindowPlacement';

const DISPATCH_PAGE_HIDE = `(() => {
  const work = [];
  const waitUntil = (promise) => work.push(promise);
  dispatchEvent(Object.assign(new PageTransitionEvent('pagehide'), { waitUntil }));
  return Promise.allSettled(work).then(() => {});
})()`;

/** The parts of the shell that a window depends on. */
export interface WindowHost {
  readonly pipe: DevToolsPipe;
  readonly isHeadless: boolean;
  readonly preparation: PagePreparation;
  /** The milliseconds for which a page may be silent while it starts. */
  readonly startTimeout: number;
  getWorkArea(): Rectangle;
  /** Returns the result of a page's confirm dialog in headless mode. */
  confirmDialog(message: string): boolean;
  /** Whether pages may have to wait for their responses, because the application is still loading. */
  isHoldingMessages(): boolean;
  receive(sender: ChromiumWindow, message: PageMessage): void;
}

interface Attachment {
  targetId: string;
  sessionId: string;
  /** Undefined for third-party pages. */
  connection: PageConnection | undefined;
}

/**
 * A window and its page. The object is created before Chromium opens the window, and changes to its
 * bounds and visibility are applied once it is attached.
 */
export class ChromiumWindow implements MessageWindow, ShellWindow {
  readonly id = randomUUID();
  readonly isOwnPage: boolean;
  /** The URL with which Chromium opens the window, even if `load` is called before that. */
  readonly initialUrl: string;
  isDestroyed = false;
  isVisible: boolean;
  isFocused = false;
  isMinimized = false;
  isFullScreen = false;
  isPageCrashed = false;
  menu: MenuItem[] = [];

  private readonly _events = new EventListeners();
  private readonly _placement: WindowPlacement;
  private _url: string;
  private _attachment: Attachment | undefined;
  /** False while the window still shows the initial blank page. */
  private _hasDocument = false;
  private _isReadyToShow = false;
  /** Whether the page's own scripts have run. Slow images don't delay that. */
  private _hasRunScripts = false;
  private readonly _startWatch: PageStartWatch;
  private _navigationRule: (url: string) => boolean = () => true;
  private _childWindowRule: (url: string) => 'child' | 'refuse' = () => 'refuse';
  /** The URLs that the application itself is loading. The navigation rule doesn't apply to them. */
  private readonly _ownLoads: Set<string>;
  private _isPageNavigating = false;
  /** What the page last reported. A page doesn't notice that the system hides or shows its window. */
  private _isPageFocused = false;
  /** The URL of the window that the page is opening. Chromium reports the new window itself without it. */
  private _childUrl: string | undefined;
  private _reads = new BlockingReads();

  /**
   * `_isEarly` marks the window that opened together with Chromium, before the application requested it. Such
   * a window stays visible until its page is ready.
   */
  constructor(
    readonly options: WindowOptions,
    private readonly _host: WindowHost,
    private readonly _link: NativeWindowLink,
    private readonly _isEarly: boolean,
  ) {
    this.isOwnPage = options.isOwnPage ?? true;
    this.isVisible = options.isShown ?? true;
    this._url = new URL(options.url).href;
    // The title bar shows the initial URL until the page has a title. Without a title bar, one page loads faster than two.
    const hasTitleBar = this.isOwnPage && !_host.isHeadless && !options.isFrameless;
    this.initialUrl = hasTitleBar ? createBlankUrl(options.title) : this._url;
    this._ownLoads = new Set([this._url]);
    const { pipe, isHeadless, getWorkArea } = _host;
    const isHidden = !this.isVisible && !_isEarly;
    this._placement = new WindowPlacement(options, isHidden, pipe, _link, isHeadless, getWorkArea);
    const hasStarted = () => this._hasPageStarted();
    this._startWatch = new PageStartWatch(_host.startTimeout, _host.isHoldingMessages, hasStarted);
  }

  get url(): string {
    return this._url;
  }

  get targetId(): string | undefined {
    return this._attachment?.targetId;
  }

  get sessionId(): string | undefined {
    return this._attachment?.sessionId;
  }

  /**
   * Called when Chromium has opened the window. Its first document is paused until this setup has been sent.
   */
  attach(targetId: string, sessionId: string): void {
    const { pipe, preparation } = this._host;
    const connection = this.isOwnPage
      ? new PageConnection(pipe, sessionId, targetId, preparation, (message) => this._receive(message))
      : undefined;
    this._attachment = { targetId, sessionId, connection };
    if (this.isDestroyed) {
      pipe.sendAndForget('Target.closeTarget', { targetId });
      return;
    }
    this._sendCommand('Page.enable');
    this._sendCommand('Page.setLifecycleEventsEnabled', { enabled: true });
    this._sendCommand('Inspector.enable');
    const { backgroundColor } = this.options;
    if (backgroundColor) {
      this._sendCommand('Emulation.setDefaultBackgroundColorOverride', {
        color: parseColor(backgroundColor),
      });
    }
    this._sendCommand('Runtime.runIfWaitingForDebugger');
    if (this.isOwnPage) this._link.attach((isDisplayed) => this._placement.handleTrayChange(isDisplayed));
    this._placement.attach(targetId);
    if (this._isEarly || this._url !== this.initialUrl) this.load(this._url);
  }

  handleEvent(event: DevToolsEvent): void {
    this.noteActivity();
    this._attachment?.connection?.handleEvent(event);
    const { method, params } = event;
    switch (method) {
      case 'Page.lifecycleEvent':
        if (params.name === 'firstPaint') this._becomeReadyToShow();
        break;
      case 'Page.domContentEventFired':
        this._hasRunScripts = this._hasDocument;
        break;
      case 'Page.loadEventFired':
        this._becomeReadyToShow();
        // Otherwise a mouse's back button would return to the blank page in which the window has started.
        if (this.isOwnPage && this._hasDocument) this._sendCommand('Page.resetNavigationHistory');
        break;
      case 'Page.frameNavigated':
        if (params.frame.parentId) break;
        this._watchStart(true);
        this._enterDocument(params.frame.url + (params.frame.urlFragment ?? ''));
        break;
      case 'Page.navigatedWithinDocument':
        if (params.frameId === this.targetId) this._enterDocument(params.url);
        break;
      case 'Page.frameRequestedNavigation':
        if (params.frameId === this.targetId && this.blocksCustomScheme(params.url))
          this._sendCommand('Page.stopLoading');
        break;
      case 'Page.windowOpen':
        this._childUrl = params.url;
        break;
      case 'Page.javascriptDialogOpening':
        this._handleDialog(params.type, params.message);
        break;
      case 'Inspector.targetCrashed':
        this._reads = new BlockingReads();
        this._handleCrash();
        break;
    }
  }

  noteActivity(): void {
    this._startWatch.noteActivity();
  }

  /** Called before each document is loaded in this window. */
  allowsNavigation(url: string): boolean {
    const isOwnLoad = this._ownLoads.delete(url);
    const isReload = url === this._url;
    const isSuperseded = !this._hasDocument && url === this.initialUrl && !isReload;
    if (isSuperseded) return false;
    if (!isOwnLoad && !isReload && !this._navigationRule(url)) return false;
    this.isPageCrashed = false;
    this._events.emit('navigate', url);
    return true;
  }

  /** Applies the navigation rule to a URL that Chromium would pass to another program instead of loading. */
  blocksCustomScheme(url: string): boolean {
    const isCustom = URL.canParse(url) && !/^(https?|about|blob|data):$/.test(new URL(url).protocol);
    return isCustom && !this.allowsNavigation(url);
  }

  allowsChildWindow(url: string): boolean {
    return this._childWindowRule(url) === 'child';
  }

  /** Called when Chromium reports a window that this page or one of its frames has opened. */
  allowsOpenedWindow({ url, openerFrameId }: { url: string; openerFrameId?: string }): boolean {
    const childUrl = this._childUrl;
    this._childUrl = undefined;
    // A picture-in-picture window is the only one that a top frame opens without announcing a URL.
    const isPictureInPicture = childUrl === undefined && url === '' && openerFrameId === this.targetId;
    return (isPictureInPicture && this.isOwnPage) || this.allowsChildWindow(childUrl ?? 'about:blank');
  }

  deliver(text: string): void {
    this._attachment?.connection?.deliver(text);
  }

  respond(id: string, error: string | null, value: unknown): void {
    this._attachment?.connection?.respond(id, error, value);
  }

  respondToRead(id: string, response: EncodedData): void {
    this._reads.respond(id, response);
  }

  /** Handles the page's fetch of a blocking read's response. The fetch may arrive before the read itself. */
  fetchReadResponse(id: string, respond: (response: EncodedData) => void): void {
    this._reads.fetch(id, respond);
  }

  send(message: string, ...parameters: unknown[]): void {
    this.deliver(encodeMessage(message, parameters));
  }

  load(url: string): void {
    const href = new URL(url).href;
    this._url = href;
    this.isPageCrashed = false;
    if (!this._attachment) return;
    this._ownLoads.add(href);
    this._watchStart(false);
    const { connection } = this._attachment;
    if (connection) void connection.prepared.then(() => this._sendCommand('Page.navigate', { url: href }));
    else this._sendCommand('Page.navigate', { url: href });
  }

  edit(command: string): void {
    // Pages can't paste by themselves.
    this._sendCommand('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command] });
  }

  show(): void {
    this.isMinimized = false;
    this._placement.show();
    if (this.isVisible) return;
    this.isVisible = true;
    this._events.emit('show');
    // A page can still claim the focus that its window had for a moment while it was being opened.
    const canTakeFocus = this.options.takesFocus !== false && !this._host.isHeadless;
    if (this._isPageFocused && canTakeFocus) this._receive(['focus']);
  }

  hide(): void {
    if (!this.isVisible) {
      this._placement.hideAgain();
      return;
    }
    this.isVisible = false;
    this._placement.hide();
    this.setFocused(false);
    this._events.emit('hide');
  }

  focus(): void {
    this._sendCommand('Page.bringToFront');
    this._placement.raise();
    // Headless Chromium treats every page as focused and never fires focus events, so simulate one.
    if (this._host.isHeadless) this._receive(['focus']);
  }

  setFocused(isFocused: boolean): void {
    if (isFocused === this.isFocused) return;
    this.isFocused = isFocused;
    this._events.emit(isFocused ? 'focus' : 'blur');
  }

  close(): void {
    if (this._isCloseAllowed()) this.destroy();
  }

  destroy(): void {
    if (this.isDestroyed) return;
    if (this._attachment)
      this._host.pipe.sendAndForget('Target.closeTarget', { targetId: this._attachment.targetId });
    this.handleClosed();
  }

  /**
   * Fires "pagehide" in the page. Resolves after the messages that its listeners send have arrived, and what they have
   * passed to `waitUntil` has settled.
   */
  async dispatchPageHide(): Promise<void> {
    // A page that has crashed would never respond.
    if (!this._attachment?.connection?.isOpen || !this._hasDocument) return;
    const parameters = { expression: DISPATCH_PAGE_HIDE, awaitPromise: true };
    await this._host.pipe.send('Runtime.evaluate', parameters, this._attachment.sessionId);
  }

  handleClosed(): void {
    if (this.isDestroyed) return;
    this.isDestroyed = true;
    this._startWatch.stop();
    this._link.destroy();
    this.isVisible = false;
    this.setFocused(false);
    this._events.emit('closed');
    this._events.clear();
  }

  minimize(): void {
    this.isMinimized = true;
    this._placement.minimize();
    this.setFocused(false);
  }

  setFullScreen(isFullScreen: boolean): void {
    if (isFullScreen === this.isFullScreen) return;
    this.isFullScreen = isFullScreen;
    this._placement.setFullScreen(isFullScreen);
    if (!isFullScreen) this._events.emit('leave-full-screen');
  }

  setBounds(bounds: Partial<Rectangle>): void {
    this._placement.setBounds(bounds);
  }

  /** Only affects a window that is still loading. After that, the window stays where the user put it. */
  handleWorkAreaChange(): void {
    if (!this._isReadyToShow) this._placement.fitIntoWorkArea();
  }

  getBounds(): Rectangle {
    return this._placement.getBounds();
  }

  setMenu(menu: MenuItem[]): void {
    this.menu = menu;
  }

  setNavigationRule(rule: (url: string) => boolean): void {
    this._navigationRule = rule;
  }

  setChildWindowRule(rule: (url: string) => 'child' | 'refuse'): void {
    this._childWindowRule = rule;
  }

  on(event: string, listener: (...parameters: never[]) => void): Unsubscribe {
    return this._events.on(event, listener);
  }

  private _receive(message: PageMessage): void {
    if (message[0] === 'hello') {
      this._isPageFocused = message[1];
      this._reads.forgetResponses();
    } else if (message[0] === 'focus' || message[0] === 'blur') this._isPageFocused = message[0] === 'focus';

    if (message[0] === 'failed') this._handleCrash();
    else if (message[0] === 'unload') this._isPageNavigating = message[1];
    else if (message[0] === 'visibility') this._handleVisibilityChange(message[1]);
    else if (message[0] === 'online') this._events.emit('online');
    // A page regains the focus when its close is refused, just after its window has been told to hide, and also
    // claims to have it when it loads in a hidden window.
    else if (!['hello', 'focus'].includes(message[0]) || !this._placement.isHidden)
      this._host.receive(this, message);
  }

  /** Also called for a page that can't start, for example because Chromium's network process has crashed. */
  private _handleCrash(): void {
    this._attachment?.connection?.close();
    this.isPageCrashed = true;
    this._events.emit('crashed');
  }

  /** `isOpen` tells whether the new document has replaced the previous one. */
  private _watchStart(isOpen: boolean): void {
    if (!this.isOwnPage) return;
    this._hasRunScripts = false;
    this._startWatch.start(() => {
      if (this.isPageCrashed) return;
      logError(`The page has not ${isOpen ? 'started' : 'opened'}`, 'ChromiumWindow');
      // A page that is blocked can't be replaced while it lives. "Inspector.targetCrashed" follows.
      if (isOpen) this._sendCommand('Page.crash');
      else this._handleCrash();
    });
  }

  private _hasPageStarted(): boolean {
    const isConnected = this._attachment?.connection?.isConnected ?? false;
    return this._hasRunScripts && isConnected && this._reads.isEmpty;
  }

  private _handleVisibilityChange(isPageVisible: boolean): void {
    // If the window manager focuses a window before restoring it, Chromium gives the page no keyboard input.
    const focusPage = () => this._sendCommand('Page.bringToFront');
    if (this.isVisible) {
      if (this.isMinimized && isPageVisible) focusPage();
      this.isMinimized = !isPageVisible;
    } else if (isPageVisible) {
      this._placement.checkRestored(() => {
        this.show();
        focusPage();
      });
    }
  }

  private _enterDocument(url: string): void {
    if (/^(data|about):/.test(url)) return;
    this._hasDocument = true;
    this._url = url;
    this._ownLoads.clear();
  }

  private _becomeReadyToShow(): void {
    if (this._isReadyToShow || !this._hasDocument) return;
    this._isReadyToShow = true;
    this._events.emit('ready-to-show');
    if (this._isEarly && !this.isVisible) this._placement.hide();
  }

  private _isCloseAllowed(): boolean {
    let isAllowed = true;
    this._events.emit('close', {
      preventDefault: () => {
        isAllowed = false;
      },
    });
    return isAllowed;
  }

  private _handleDialog(type: string, message: string): void {
    const respond = (accept: boolean) => this._sendCommand('Page.handleJavaScriptDialog', { accept });
    const isUnload = type === 'beforeunload';
    if (isUnload && this._ownLoads.size > 0) respond(true);
    else if (isUnload && !this._isPageNavigating) respond(this._isCloseAllowed());
    // Other dialogs are left to Chromium's own UI, except in headless mode, where no user can respond.
    else if (this._host.isHeadless) respond(this._host.confirmDialog(message));
  }

  private _sendCommand(method: string, parameters?: object): void {
    this._host.pipe.sendAndForget(method, parameters, this._attachment?.sessionId);
  }
}

/** Parses "#rgb" or "#rrggbb". */
function parseColor(color: string): { r: number; g: number; b: number } {
  const digits = color.length === 4 ? color.replace(/[^#]/g, '$&$&') : color;
  const value = Number.parseInt(digits.slice(1), 16);
  return { r: value >> 16, g: (value >> 8) & 255, b: value & 255 };
}
