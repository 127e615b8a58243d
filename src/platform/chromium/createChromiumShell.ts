import { randomUUID } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { release } from 'node:os';
import { createPlainDataCodec } from '../../base/plainData';
import type {
  DesktopShell,
  MenuItem,
  NotificationOptions,
  SecretStorage,
  ShellNotification,
  ShellTray,
  ShellWindow,
  WindowOptions,
} from '../DesktopShell';
import { DesktopRecorder } from '../recorder/DesktopRecorder';
import { ChromiumApp } from './ChromiumApp';
import { ChromiumMessages } from './ChromiumMessages';
import { ChromiumPages, READ_ADDRESS } from './ChromiumPages';
import { ChromiumWindow, type PagePreparation } from './ChromiumWindow';
import { createSecretStorage } from './createSecretStorage';
import { type DevToolsEvent, DevToolsPipe, type ProtocolObject } from './DevToolsPipe';
import { installPageChannel, type PageChannelSettings, type PageMessage } from './installPageChannel';

export interface ChromiumShellOptions {
  /** Chromium's program. */
  program: string;
  /** Chromium keeps its own files here: cookies, caches, the pages' storage. */
  profileFolder: string;
  /** One instance runs for each of these folders. */
  dataFolder: string;
  platform: 'darwin' | 'win32';
  /** The body of a function that sees one variable, `channel`; it runs before the scripts of every own page. */
  bridge: string;
  isHeadless?: boolean;
  /** Tests only: any program of this machine can drive the pages through it. 0 lets Chromium choose. */
  devtoolsPort?: number;
  /** Encrypts the secrets where the system keeps none. */
  secretKey?: string;
  /** Ends this process, which is what happens without it. */
  exit?: (shouldRelaunch: boolean) => void;
}

/** Starts Chromium at once; everything but the windows works before it is ready. */
export function createChromiumShell(options: ChromiumShellOptions): ChromiumShell {
  return new ChromiumShell(options, DevToolsPipe.create(options.program, getParameters(options)));
}

function getParameters({ profileFolder, isHeadless, devtoolsPort }: ChromiumShellOptions): string[] {
  return [
    `--user-data-dir=${profileFolder}`,
    '--no-startup-window',
    '--no-first-run',
    '--no-default-browser-check',
    '--disable-renderer-backgrounding',
    '--disable-background-timer-throttling',
    '--disable-backgrounding-occluded-windows',
    ...(isHeadless ? ['--headless'] : []),
    ...(devtoolsPort === undefined ? [] : [`--remote-debugging-port=${devtoolsPort}`]),
    // Chromium refuses to start as root with its sandbox on.
    ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
  ];
}

function endProcess(): void {
  process.exit();
}

/** The desktop as Chromium gives it; what a browser cannot do is only recorded. */
export class ChromiumShell implements DesktopShell {
  readonly platform: 'darwin' | 'win32';
  readonly osVersion = release();
  readonly app: ChromiumApp;
  readonly secrets: SecretStorage;
  readonly messages: ChromiumMessages;
  readonly pages: ChromiumPages;
  readonly recorder = new DesktopRecorder();
  readonly power = this.recorder.power;
  readonly shortcuts = this.recorder.shortcuts;
  readonly updater = this.recorder.updater;
  readonly native = this.recorder.native;

  private readonly _events = new EventEmitter();
  private readonly _windows = new Set<ChromiumWindow>();
  private readonly _preparation: PagePreparation;
  private readonly _ready: Promise<void>;
  private _prefersDark = false;

  readonly theme: DesktopShell['theme'];
  readonly screen: DesktopShell['screen'] = {
    primaryWorkArea: () => ({ width: 1280, height: 800 }),
    displayAtPointer: () => ({ x: 0, y: 0, width: 1280, height: 800 }),
  };

  constructor(
    options: ChromiumShellOptions,
    private readonly _pipe: DevToolsPipe,
  ) {
    this.platform = options.platform;
    this._preparation = preparePages(options.platform, this.osVersion, options.bridge);
    this.messages = new ChromiumMessages(() => this._windows);
    this.pages = new ChromiumPages(_pipe, (frameId) => this._findWindow('targetId', frameId));
    _pipe.onEvent = (event) => this._handleEvent(event);
    this._ready = this._start();
    this.app = new ChromiumApp(_pipe, this._ready, this.recorder, options.exit ?? endProcess);
    this.secrets = createSecretStorage(options.secretKey);
    const shell = this;
    this.theme = {
      get prefersDark() {
        return shell._prefersDark;
      },
      on: (event, listener) => {
        this._events.on(`theme-${event}`, listener);
        return () => this._events.off(`theme-${event}`, listener);
      },
    };
  }

  createTray(options: { icon: string; tooltip: string }): ShellTray {
    return this.recorder.createTray(options);
  }

  setApplicationMenu(menu: MenuItem[]): void {
    this.recorder.applicationMenu = menu;
  }

  setDockBadge(text: string): void {
    this.recorder.dockBadge = text;
  }

  showNotification(options: NotificationOptions): ShellNotification {
    return this.recorder.showNotification(options);
  }

  async createWindow(options: WindowOptions): Promise<ShellWindow> {
    const window = new ChromiumWindow(randomUUID(), options, this._pipe, (sender, message) =>
      this._receive(sender, message),
    );
    this._windows.add(window);
    window.on('closed', () => this._windows.delete(window));
    const { width, height, x: left, y: top } = options;
    await this._pipe.send('Target.createTarget', {
      url: window.address,
      newWindow: true,
      width,
      height,
      left,
      top,
    });
    return window;
  }

  private async _start(): Promise<void> {
    await Promise.all([
      this._pipe.send('Target.setAutoAttach', {
        autoAttach: true,
        waitForDebuggerOnStart: true,
        flatten: true,
        filter: [{ type: 'page' }],
      }),
      this.pages.start(),
    ]);
  }

  private _findWindow(key: 'targetId' | 'sessionId', value: string | undefined): ChromiumWindow | undefined {
    return [...this._windows].find((window) => window[key] === value);
  }

  private _handleEvent(event: DevToolsEvent): void {
    const { method, params, sessionId } = event;
    if (method === 'Fetch.requestPaused') void this.pages.handlePaused(params);
    else if (method === 'Target.attachedToTarget') this._attach(params);
    else if (method === 'Target.detachedFromTarget')
      this._findWindow('sessionId', params.sessionId)?.handleClosed();
    else if (sessionId) this._findWindow('sessionId', sessionId)?.handleEvent(event);
  }

  private _attach({ targetInfo, sessionId }: ProtocolObject): void {
    const window = [...this._windows].find((each) => !each.targetId && each.address === targetInfo.url);
    if (window) window.attach(targetInfo.targetId, sessionId, this._preparation);
    else this._pipe.send('Runtime.runIfWaitingForDebugger', {}, sessionId).catch(() => {});
  }

  private _receive(sender: ChromiumWindow, message: PageMessage): void {
    if (message[0] === 'hello' || message[0] === 'theme') this._setPrefersDark(message[1]);
    else this.messages.receive(sender, message);
  }

  private _setPrefersDark(prefersDark: boolean): void {
    if (prefersDark === this._prefersDark) return;
    this._prefersDark = prefersDark;
    this._events.emit('theme-change');
  }
}

function preparePages(platform: string, osVersion: string, bridge: string): PagePreparation {
  const binding = `velmo-${randomUUID()}`;
  const receiver = `velmo-${randomUUID()}`;
  const settings: PageChannelSettings = { platform, osVersion, binding, receiver, readAddress: READ_ADDRESS };
  const script = `(${installPageChannel})(${JSON.stringify(settings)}, (${createPlainDataCodec})(), function (channel) {
${bridge}
});`;
  return { binding, receiver, script };
}
