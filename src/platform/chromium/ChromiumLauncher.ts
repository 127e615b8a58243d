import { spawn } from 'node:child_process';
import type { Rectangle } from '../DesktopShell';
import type { DevToolsPipe } from './DevToolsPipe';
import { prepareProfile, type WindowSizes } from './prepareProfile';
import { sendCommandLine } from './sendCommandLine';

export interface ChromiumLauncherOptions {
  /** The path of the Chromium executable. */
  program: string;
  /** The folder for Chromium's cookies, caches and page storage. */
  profileFolder: string;
  isHeadless?: boolean;
  /**
   * For tests only, because any local program can control the pages through this port. 0 picks a free port.
   */
  devtoolsPort?: number;
  windowSizes?: WindowSizes;
}

/**
 * Returns the URL of an empty page, whose path the taskbar shows until the window's own page has loaded. Chromium
 * remembers the window's size under this path if that has no dot. It rejects "about:blank" for app windows.
 */
export function createBlankUrl(title: string): string {
  return `data:${title.replaceAll('.', ' ')},`;
}

/** Starts Chromium and opens app windows, which have no tabs or address bar. */
export class ChromiumLauncher {
  constructor(
    private readonly _options: ChromiumLauncherOptions,
    private readonly _pipe: DevToolsPipe,
  ) {}

  /** The URL with which the first window opens. The next page can reuse the process of "about:blank". */
  get firstUrl(): string {
    return this._options.isHeadless ? 'about:blank' : createBlankUrl('Velmo');
  }

  /** Opens the first window as part of the launch, which is faster than opening it afterwards. */
  start(firstUrl: string | undefined, workArea: Rectangle): void {
    const { program, isHeadless, devtoolsPort, windowSizes = {} } = this._options;
    prepareProfile(this._options.profileFolder, windowSizes, workArea);
    this._pipe.start(program, [
      ...this._getSharedParameters(),
      '--no-first-run',
      '--no-default-browser-check',
      '--hide-crash-restore-bubble',
      // Otherwise each damaged database of the profile, such as the unused history, opens a box at every start.
      '--noerrdialogs',
      // Only the pages may use the network.
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--disable-extensions',
      '--deny-permission-prompts',
      // On Linux, taskbars group windows by their class, which would otherwise be "Chromium".
      '--class=Velmo',
      // App windows have no address bar, and preloading its UI takes about a sixth of the start-up time.
      '--disable-features=PreloadTopChromeWebUI,WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton',
      // The application's child window rule decides which pop-ups may open.
      '--disable-popup-blocking',
      // Chromium would otherwise treat a covered window as hidden and throttle its page.
      '--disable-renderer-backgrounding',
      '--disable-background-timer-throttling',
      '--disable-backgrounding-occluded-windows',
      // Chromium records the script position of each request, which otherwise parses whole files again.
      '--js-flags=--no-enable-lazy-source-positions',
      ...(isHeadless ? ['--headless', '--screen-info={1920x1080}'] : []),
      ...(devtoolsPort === undefined ? [] : [`--remote-debugging-port=${devtoolsPort}`]),
      firstUrl ? this._getWindowParameter(firstUrl) : '--no-startup-window',
    ]);
  }

  /** Says in one line why Chromium did not start. */
  explainFailure(error: Error | undefined): string {
    const { DISPLAY, WAYLAND_DISPLAY } = process.env;
    if (/X server|display/i.test(error?.message ?? '')) {
      const display = DISPLAY ? `DISPLAY=${DISPLAY}` : `WAYLAND_DISPLAY=${WAYLAND_DISPLAY}`;
      return `Velmo can't open a window on this display (${display}). Set DISPLAY to one that is running.`;
    }
    if (/No space left|ENOSPC/.test(error?.message ?? '')) {
      return `Chromium has no disk space in ${this._options.profileFolder}. Free up some space and try again.`;
    }
    return `${this._options.program} did not start. Velmo needs Chromium 140 or newer: install it, or correct CHROMIUM_PATH.`;
  }

  /** Rejects if Chromium fails to open the window. */
  async openWindow(url: string): Promise<void> {
    if (this._options.isHeadless) {
      await this._pipe.send('Target.createTarget', { url, newWindow: true });
      return;
    }
    // An app window can only be opened by launching Chromium again. The new process passes its arguments to
    // the running one and exits.
    const parameters = [...this._getSharedParameters(), this._getWindowParameter(url)];
    const { program, profileFolder } = this._options;
    if (process.platform === 'linux' && (await sendCommandLine(profileFolder, [program, ...parameters])))
      return;
    const launch = spawn(program, parameters, { stdio: 'ignore' });
    await new Promise<void>((resolve, reject) => {
      launch.once('error', reject);
      launch.once('exit', (code) => {
        if (code === 0) resolve();
        else reject(new Error(`Chromium failed to open a window (code ${code})`));
      });
    });
  }

  private _getWindowParameter(url: string): string {
    return this._options.isHeadless ? url : `--app=${url}`;
  }

  private _getSharedParameters(): string[] {
    return [
      `--user-data-dir=${this._options.profileFolder}`,
      // As root, Chromium needs --no-sandbox. --test-type hides the warning bar that this flag causes.
      ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
    ];
  }
}
