import type { ChromiumPages } from '../ChromiumPages';
import type { DevToolsPipe } from '../DevToolsPipe';
import { OWN_ORIGIN } from '../PageConnection';

export const BACKGROUND_URL = `${OWN_ORIGIN}/.background/`;

const PAGE_URL = `${BACKGROUND_URL}page`;

interface Target {
  targetId: string;
  sessionId: string;
}

/**
 * A page of the application's origin that has no window, through which the main process uses web APIs. It
 * is opened at first use, and again after it has crashed.
 */
export class BackgroundPage {
  static create(pipe: DevToolsPipe, pages: ChromiumPages): BackgroundPage {
    pages.serveInternal(PAGE_URL, () => ({ type: 'text/html', body: '<title>Velmo</title>' }));
    return new BackgroundPage(pipe);
  }

  private _target: Promise<Target> | undefined;

  constructor(private readonly _pipe: DevToolsPipe) {}

  /** Calls the function in the page with the permission granted. Parameters and result must be JSON values. */
  async run<Parameters extends unknown[], Result>(
    permission: 'notifications' | 'idle-detection',
    work: (...parameters: Parameters) => Promise<Result>,
    ...parameters: Parameters
  ): Promise<Result> {
    const grant = { permission: { name: permission }, setting: 'granted', origin: OWN_ORIGIN };
    await this._pipe.send('Browser.setPermission', grant);
    this._target ??= this._open();
    const opening = this._target;
    const expression = `(${work})(...${JSON.stringify(parameters)})`;
    const { result, exceptionDetails } = await opening
      .then(({ sessionId }) =>
        this._pipe.send(
          'Runtime.evaluate',
          { expression, awaitPromise: true, returnByValue: true },
          sessionId,
        ),
      )
      .catch((error) => {
        this._discard(opening);
        throw error;
      });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  }

  private async _open(): Promise<Target> {
    const options = { url: 'about:blank', hidden: true, background: true };
    const { targetId } = await this._pipe.send('Target.createTarget', options);
    // Chromium doesn't attach to a hidden page automatically.
    const { sessionId } = await this._pipe.send('Target.attachToTarget', { targetId, flatten: true });
    await this._pipe.send('Page.navigate', { url: PAGE_URL }, sessionId);
    return { targetId, sessionId };
  }

  private _discard(opening: Promise<Target>): void {
    if (this._target !== opening) return;
    this._target = undefined;
    opening.then(
      ({ targetId }) => this._pipe.sendAndForget('Target.closeTarget', { targetId }),
      () => {},
    );
  }
}
