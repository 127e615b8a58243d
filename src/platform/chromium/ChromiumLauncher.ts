import { spawn } from 'node:child_process';
import type { DevToolsPipe } from './DevToolsPipe';
import { prepareProfile } from './prepareProfile';

export interface ChromiumLauncherOptions {
  /** Chromium's program. */
  program: string;
  /** Chromium keeps its own files here: cookies, caches, the pages' storage. */
  profileFolder: string;
  isHeadless?: boolean;
  /** Tests only: any program of this machine can drive the pages through it. 0 lets Chromium choose. */
  devtoolsPort?: number;
}

/** An empty page in the system's theme. */
const BLANK_URL = `data:text/html,${encodeURIComponent('<title>Velmo</title><meta name="color-scheme" content="light dark">')}`;

/** Starts Chromium, and makes it open windows without tabs and address bar. */
export class ChromiumLauncher {
  constructor(
    private readonly _options: ChromiumLauncherOptions,
    private readonly _pipe: DevToolsPipe,
  ) {}

  /** The next page takes over the process of "about:blank", but Chromium refuses that in a window without tabs. */
  get blankUrl(): string {
    return this._options.isHeadless ? 'about:blank' : BLANK_URL;
  }

  /** The first window is part of the start, which saves the time of a second one. */
  start(firstUrl: string | undefined): void {
    const { program, isHeadless, devtoolsPort } = this._options;
    prepareProfile(this._options.profileFolder);
    this._pipe.start(program, [
      ...this._getSharedParameters(),
      '--no-first-run',
      '--no-default-browser-check',
      '--hide-crash-restore-bubble',
      // Nothing but the pages uses the network.
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--disable-extensions',
      '--deny-permission-prompts',
      // Chromium would prepare the pages of an address bar that no window has: a sixth of the start.
      '--disable-features=PreloadTopChromeWebUI,WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton',
      // The application decides over each window that a page wants.
      '--disable-popup-blocking',
      // A covered window would otherwise count as hidden, and its page would slow down.
      '--disable-renderer-backgrounding',
      '--disable-background-timer-throttling',
      '--disable-backgrounding-occluded-windows',
      ...(isHeadless ? ['--headless', '--screen-info={1920x1080}'] : []),
      ...(devtoolsPort === undefined ? [] : [`--remote-debugging-port=${devtoolsPort}`]),
      firstUrl ? this._getWindowParameter(firstUrl) : '--no-startup-window',
    ]);
  }

  /** Rejects when Chromium opens no window. */
  async openWindow(url: string): Promise<void> {
    if (this._options.isHeadless) {
      await this._pipe.send('Target.createTarget', { url: url, newWindow: true });
      return;
    }
    // Only a second launch gives a window of this kind; it hands its parameters to the first and ends.
    const parameters = [...this._getSharedParameters(), this._getWindowParameter(url)];
    const launch = spawn(this._options.program, parameters, { stdio: 'ignore' });
    await new Promise<void>((resolve, reject) => {
      launch.once('error', reject);
      launch.once('exit', (code) => {
        if (code === 0) resolve();
        else reject(new Error(`Chromium opened no window (code ${code})`));
      });
    });
  }

  private _getWindowParameter(url: string): string {
    return this._options.isHeadless ? url : `--app=${url}`;
  }

  private _getSharedParameters(): string[] {
    return [
      `--user-data-dir=${this._options.profileFolder}`,
      // As root Chromium starts only without its sandbox, and then warns in a bar above every page.
      ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
    ];
  }
}
