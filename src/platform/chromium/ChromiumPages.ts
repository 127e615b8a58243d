import type { PageAnswer, PageRequest, PermissionRequest, ShellPages } from '../DesktopShell';
import type { ChromiumWindow } from './ChromiumWindow';
import type { DevToolsPipe, ProtocolObject } from './DevToolsPipe';
import { OWN_ORIGIN } from './PageConnection';

/** Below it pages fetch the answers to their blocking reads. */
export const READ_ADDRESS = `${OWN_ORIGIN}/.read/`;

const NOT_FOUND: PageAnswer = { status: 404, headers: {}, body: '' };

/** Answers what the pages ask of their own origin, and watches over where they go. */
export class ChromiumPages implements ShellPages {
  private _handler: (request: PageRequest) => Promise<PageAnswer> = async () => NOT_FOUND;

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _findWindow: (frameId: string) => ChromiumWindow | undefined,
  ) {}

  /** Documents are paused wherever they come from; all else from the network keeps its full speed. */
  async start(): Promise<void> {
    await this._pipe.send('Fetch.enable', {
      patterns: [{ urlPattern: `${OWN_ORIGIN}/*` }, { urlPattern: '*', resourceType: 'Document' }],
    });
  }

  serve(handler: (request: PageRequest) => Promise<PageAnswer>): void {
    this._handler = handler;
  }

  setPermissionRule(_rule: (request: PermissionRequest) => boolean): void {}

  async allowLoopback(): Promise<void> {
    for (const name of ['local-network-access', 'loopback-network']) {
      await this._pipe.send('Browser.setPermission', {
        permission: { name },
        setting: 'granted',
        origin: OWN_ORIGIN,
      });
    }
  }

  async handlePaused({ requestId, request, frameId, resourceType }: ProtocolObject): Promise<void> {
    const window = this._findWindow(frameId);
    const address: string = request.url;
    if (address.startsWith(READ_ADDRESS)) {
      const respond = (text: string) =>
        this._fulfill(requestId, {
          status: 200,
          headers: { 'content-type': 'text/plain;charset=utf-8' },
          body: text,
        });
      if (window) window.fetchReadAnswer(address.slice(READ_ADDRESS.length), respond);
      else this._fulfill(requestId, NOT_FOUND);
    } else if (
      resourceType === 'Document' &&
      window?.allowsNavigation(address + (request.urlFragment ?? '')) === false
    ) {
      this._settle('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    } else if (address.startsWith(`${OWN_ORIGIN}/`)) {
      this._fulfill(requestId, await this._handler({ url: address, method: request.method }));
    } else {
      this._settle('Fetch.continueRequest', { requestId });
    }
  }

  private _fulfill(requestId: string, { status, headers, body }: PageAnswer): void {
    this._settle('Fetch.fulfillRequest', {
      requestId,
      responseCode: status,
      responseHeaders: Object.entries(headers).map(([name, value]) => ({ name, value })),
      body: Buffer.from(body).toString('base64'),
    });
  }

  private _settle(method: string, parameters: object): void {
    // The page no longer waits when it has closed or gone on.
    this._pipe.send(method, parameters).catch(() => {});
  }
}
