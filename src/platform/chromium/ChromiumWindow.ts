import { EventEmitter } from 'node:events';
import type { MenuItem, Rectangle, Release, ShellWindow, WindowOptions } from '../DesktopShell';
import { encodeMessage, type MessageWindow } from './ChromiumMessages';
import type { DevToolsEvent, DevToolsPipe } from './DevToolsPipe';
import type { PageMessage } from './installPageChannel';
import { PageConnection } from './PageConnection';

/** What every own page is prepared with before its first document. */
export interface PagePreparation {
  readonly binding: string;
  readonly receiver: string;
  /** Runs before the scripts of each document. */
  readonly script: string;
}

interface Attachment {
  targetId: string;
  sessionId: string;
  connection: PageConnection;
}

/** Chromium cannot hide a window: a hidden one lies where no display reaches. */
const HIDDEN_POSITION = { left: -32_000, top: -32_000 };

/** One window and its page. It exists before Chromium has made it: commands wait until then. */
export class ChromiumWindow implements MessageWindow, ShellWindow {
  isDestroyed = false;
  isCrashed = false;
  isVisible: boolean;
  isFocused = false;
  isFullScreen = false;
  address: string;
  menu: MenuItem[] = [];

  private readonly _events = new EventEmitter();
  private _attachment: Attachment | undefined;
  private _commands: ((attachment: Attachment) => void)[] = [];
  private _bounds: Rectangle;
  private _isReadyToShow = false;
  private _navigationRule: (address: string) => boolean = () => true;
  private _childWindowRule: (address: string) => 'child' | 'refuse' = () => 'refuse';
  /** Loads that the application asked for: no rule decides over them. */
  private readonly _ownLoads: Set<string>;
  private _readAnswer: { id: string; text: string } | undefined;
  private _readRequest: { id: string; respond: (text: string) => void } | undefined;

  constructor(
    readonly id: string,
    readonly options: WindowOptions,
    private readonly _pipe: DevToolsPipe,
    private readonly _onMessage: (sender: ChromiumWindow, message: PageMessage) => void,
  ) {
    this.address = new URL(options.address).href;
    this.isVisible = options.isShown ?? true;
    this._ownLoads = new Set([this.address]);
    const { x = 0, y = 0, width, height } = options;
    this._bounds = { x, y, width, height };
  }

  get targetId(): string | undefined {
    return this._attachment?.targetId;
  }

  get sessionId(): string | undefined {
    return this._attachment?.sessionId;
  }

  /** Chromium has made the window and waits with its first document until all is prepared. */
  attach(targetId: string, sessionId: string, preparation: PagePreparation): void {
    const connection = new PageConnection(this._pipe, sessionId, targetId, preparation, (message) =>
      this._receive(message),
    );
    this._attachment = { targetId, sessionId, connection };
    this._send('Page.enable');
    this._send('Page.setLifecycleEventsEnabled', { enabled: true });
    this._send('Inspector.enable');
    if (this.options.isOwnPage !== false) {
      this._send('Runtime.enable');
      this._send('Runtime.addBinding', { name: preparation.binding });
      this._send('Page.addScriptToEvaluateOnNewDocument', { source: preparation.script });
    }
    this._send('Runtime.runIfWaitingForDebugger');
    for (const command of this._commands) command(this._attachment);
    this._commands = [];
  }

  handleEvent(event: DevToolsEvent): void {
    this._attachment?.connection.handleEvent(event);
    const { method, params } = event;
    if (method === 'Page.lifecycleEvent' && params.name === 'firstPaint') this._becomeReadyToShow();
    else if (method === 'Page.loadEventFired') this._becomeReadyToShow();
    else if (method === 'Page.frameNavigated' && !params.frame.parentId) {
      this.address = params.frame.url + (params.frame.urlFragment ?? '');
    } else if (method === 'Page.navigatedWithinDocument' && params.frameId === this.targetId) {
      this.address = params.url;
    } else if (method === 'Inspector.targetCrashed') {
      this.isCrashed = true;
      this._attachment?.connection.close();
      this._events.emit('crashed');
    }
  }

  /** Called for every document that the page wants to show in this window. */
  allowsNavigation(address: string): boolean {
    const isOwnLoad = this._ownLoads.delete(address);
    const isReload = address === this.address;
    if (!isOwnLoad && !isReload && !this._navigationRule(address)) return false;
    this._events.emit('navigate', address);
    return true;
  }

  deliver(text: string): void {
    this._attachment?.connection.deliver(text);
  }

  answer(id: string, error: string | null, value: unknown): void {
    this._attachment?.connection.answer(id, error, value);
  }

  answerRead(id: string, text: string): void {
    if (this._readRequest?.id === id) this._readRequest.respond(text);
    else this._readAnswer = { id, text };
    this._readRequest = undefined;
  }

  /** The page fetches the answer to the question of this id, which may still be on its way here. */
  fetchReadAnswer(id: string, respond: (text: string) => void): void {
    if (this._readAnswer?.id === id) respond(this._readAnswer.text);
    else this._readRequest = { id, respond };
    this._readAnswer = undefined;
  }

  send(message: string, ...parameters: unknown[]): void {
    this.deliver(encodeMessage(message, parameters));
  }

  load(address: string): void {
    const { href } = new URL(address);
    this._ownLoads.add(href);
    this.isCrashed = false;
    this._send('Page.navigate', { url: href });
  }

  show(): void {
    if (this.isVisible) return;
    this.isVisible = true;
    this._placeWindow();
    this._events.emit('show');
  }

  hide(): void {
    if (!this.isVisible) return;
    this.isVisible = false;
    this._placeWindow();
    this._events.emit('hide');
  }

  focus(): void {
    this._send('Page.bringToFront');
  }

  close(): void {
    let isRefused = false;
    this._events.emit('close', {
      preventDefault: () => {
        isRefused = true;
      },
    });
    if (!isRefused) this.destroy();
  }

  destroy(): void {
    if (this.isDestroyed) return;
    this._run(({ targetId }) => this._pipe.send('Target.closeTarget', { targetId }).catch(() => {}));
    this.handleClosed();
  }

  handleClosed(): void {
    if (this.isDestroyed) return;
    this.isDestroyed = true;
    this.isVisible = false;
    this.isFocused = false;
    this._events.emit('closed');
    this._events.removeAllListeners();
  }

  minimize(): void {
    this._setWindowBounds({ windowState: 'minimized' });
  }

  setFullScreen(isFullScreen: boolean): void {
    if (isFullScreen === this.isFullScreen) return;
    this.isFullScreen = isFullScreen;
    this._setWindowBounds({ windowState: isFullScreen ? 'fullscreen' : 'normal' });
    if (!isFullScreen) this._events.emit('leave-full-screen');
  }

  setBounds(bounds: Partial<Rectangle>): void {
    this._bounds = { ...this._bounds, ...bounds };
    this._placeWindow();
  }

  getBounds(): Rectangle {
    return { ...this._bounds };
  }

  setMenu(menu: MenuItem[]): void {
    this.menu = menu;
  }

  setNavigationRule(rule: (address: string) => boolean): void {
    this._navigationRule = rule;
  }

  setChildWindowRule(rule: (address: string) => 'child' | 'refuse'): void {
    this._childWindowRule = rule;
  }

  decideChildWindow(address: string): 'child' | 'refuse' {
    return this._childWindowRule(address);
  }

  on(event: string, listener: (...parameters: never[]) => void): Release {
    this._events.on(event, listener as () => void);
    return () => this._events.off(event, listener as () => void);
  }

  private _receive(message: PageMessage): void {
    if (message[0] === 'focus' || message[0] === 'blur') {
      this.isFocused = message[0] === 'focus';
      this._events.emit(message[0]);
    }
    this._onMessage(this, message);
  }

  private _becomeReadyToShow(): void {
    if (this._isReadyToShow) return;
    this._isReadyToShow = true;
    this._events.emit('ready-to-show');
  }

  private _placeWindow(): void {
    const { x: left, y: top, width, height } = this._bounds;
    this._setWindowBounds(this.isVisible ? { left, top, width, height } : HIDDEN_POSITION);
  }

  private _setWindowBounds(bounds: object): void {
    this._run(async ({ targetId }) => {
      try {
        const { windowId } = await this._pipe.send('Browser.getWindowForTarget', { targetId });
        await this._pipe.send('Browser.setWindowBounds', { windowId, bounds });
      } catch (error) {
        if (!this.isDestroyed) throw error;
      }
    });
  }

  private _send(method: string, parameters?: object): void {
    this._run(({ sessionId }) => {
      // Only a page that has gone answers with an error.
      this._pipe.send(method, parameters, sessionId).catch(() => {});
    });
  }

  private _run(command: (attachment: Attachment) => void): void {
    if (this._attachment) command(this._attachment);
    else this._commands.push(command);
  }
}
