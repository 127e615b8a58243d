import { logError } from '../../base/logError';
import type { PageRequest, PageResponse, PermissionRequest, ShellPages } from '../DesktopShell';
import type { ChromiumWindow } from './ChromiumWindow';
import type { DevToolsPipe, ProtocolObject } from './DevToolsPipe';
import { OWN_ORIGIN } from './PageConnection';

const OWN_SCHEME_ORIGIN = 'velmo://localhost';

/** Pages fetch the response to a blocking read from this URL followed by the read's ID. */
export const READ_URL = `${OWN_ORIGIN}/.read/`;

/** Maps permission names to Chromium's names for them. */
const PERMISSIONS = {
  audio: 'microphone',
  video: 'camera',
  'clipboard-read': 'clipboard-read',
  geolocation: 'geolocation',
  midi: 'midi',
  notifications: 'notifications',
};

/** A response whose body consists of pieces of base64. */
type EncodedResponse = Omit<PageResponse, 'body'> & { body: readonly Buffer[] };

const NOT_FOUND: PageResponse = { status: 404, headers: {}, body: '' };

type InternalHandler = (query: URLSearchParams) => { type: string; body: string };

/** Intercepts requests in order to serve the application's own pages and to enforce the navigation rules. */
export class ChromiumPages implements ShellPages {
  private _handler: (request: PageRequest) => Promise<PageResponse> = async () => NOT_FOUND;
  private readonly _internalHandlers = new Map<string, InternalHandler>();
  /** Responses that were prepared, by URL. Each is used once. */
  private readonly _prepared = new Map<string, Promise<EncodedResponse>>();

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _findWindow: (frameId: string) => ChromiumWindow | undefined,
  ) {}

  /**
   * Intercepts requests to the application's origin and all document requests. Other traffic is not slowed.
   */
  start(): void {
    this._pipe.sendAndForget('Fetch.enable', {
      patterns: [
        { urlPattern: `${OWN_ORIGIN}/*` },
        { urlPattern: '*', resourceType: 'Document' },
        { urlPattern: '*', resourceType: 'Document', requestStage: 'Response' },
      ],
    });
  }

  serve(handler: (request: PageRequest) => Promise<PageResponse>): void {
    this._handler = handler;
  }

  async prepare(url: string): Promise<void> {
    const response = this._getResponse({ url, method: 'GET' });
    this._prepared.set(url, response.then(encode));
    for (const [, path = ''] of (await response).body.toString().matchAll(/ (?:href|src)="(\/[^"]+)"/g)) {
      const file = OWN_ORIGIN + path;
      this._prepared.set(file, this._getResponse({ url: file, method: 'GET' }).then(encode));
    }
  }

  /** Serves one URL of the application's origin for the shell's own use. */
  serveInternal(url: string, handler: InternalHandler): void {
    this._internalHandlers.set(url, handler);
  }

  /** Evaluates the rule once, for the application's origin. Chromium denies all permission prompts. */
  setPermissionRule(rule: (request: PermissionRequest) => boolean): void {
    for (const [permission, name] of Object.entries(PERMISSIONS)) {
      const isGranted = rule({ url: `${OWN_ORIGIN}/`, permission });
      this._setPermission(name, isGranted ? 'granted' : 'denied');
    }
  }

  async allowLoopback(): Promise<void> {
    // There is no need to wait: Chromium runs commands in order, so pages loaded later have the permission.
    for (const name of ['local-network-access', 'loopback-network']) this._setPermission(name, 'granted');
  }

  async handlePaused(paused: ProtocolObject): Promise<void> {
    const { requestId, request, frameId, resourceType } = paused;
    const window = this._findWindow(frameId);
    window?.noteActivity();
    const url: string = request.url + (request.urlFragment ?? '');
    if (paused.responseStatusCode) {
      this._continueRedirect(paused, window);
    } else if (url.startsWith(READ_URL)) {
      this._fulfillRead(requestId, window, url.slice(READ_URL.length));
    } else if (resourceType === 'Document' && window && !window.allowsNavigation(url)) {
      this._pipe.sendAndForget('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    } else if (url.startsWith(`${OWN_ORIGIN}/`)) {
      const prepared = this._prepared.get(request.url);
      this._prepared.delete(request.url);
      this._fulfill(
        requestId,
        await (prepared ?? this._getResponse({ url: request.url, method: request.method }).then(encode)),
      );
    } else {
      this._pipe.sendAndForget('Fetch.continueRequest', { requestId });
    }
  }

  private async _getResponse(request: PageRequest): Promise<PageResponse> {
    try {
      const { origin, pathname, searchParams } = new URL(request.url);
      const internal = this._internalHandlers.get(origin + pathname)?.(searchParams);
      if (internal) return { status: 200, headers: { 'content-type': internal.type }, body: internal.body };
      return await this._handler(request);
    } catch (error) {
      logError(error, 'ChromiumPages#serve()');
      return { status: 500, headers: {}, body: '' };
    }
  }

  /**
   * Chromium doesn't know the velmo:// scheme, so a redirect to it is rewritten to the application's origin.
   * Other custom schemes cause no request either, so the navigation rule must see them here.
   */
  private _continueRedirect(
    { requestId, responseHeaders = [] }: ProtocolObject,
    window: ChromiumWindow | undefined,
  ): void {
    const headers: { name: string; value: string }[] = responseHeaders;
    const target = headers.find(({ name }) => name.toLowerCase() === 'location')?.value;
    if (target?.startsWith(`${OWN_SCHEME_ORIGIN}/`)) {
      const location = OWN_ORIGIN + target.slice(OWN_SCHEME_ORIGIN.length);
      this._fulfill(requestId, { status: 302, headers: { location }, body: [] });
    } else if (target && window?.blocksCustomScheme(target)) {
      this._pipe.sendAndForget('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    } else {
      this._pipe.sendAndForget('Fetch.continueRequest', { requestId });
    }
  }

  private _fulfillRead(requestId: string, window: ChromiumWindow | undefined, id: string): void {
    const headers = { 'content-type': 'text/plain;charset=utf-8' };
    if (!window) this._fulfill(requestId, encode(NOT_FOUND));
    else
      window.fetchReadResponse(id, ({ pieces }) =>
        this._fulfill(requestId, { status: 200, headers, body: pieces }),
      );
  }

  private _setPermission(name: string, setting: 'granted' | 'denied'): void {
    this._pipe.sendAndForget('Browser.setPermission', { permission: { name }, setting, origin: OWN_ORIGIN });
  }

  private _fulfill(requestId: string, { status, headers, body }: EncodedResponse): void {
    const responseHeaders = Object.entries(headers).map(([name, value]) => ({ name, value }));
    this._pipe.sendWithBody(
      'Fetch.fulfillRequest',
      { requestId, responseCode: status, responseHeaders },
      body,
    );
  }
}

function encode({ body, ...head }: PageResponse): EncodedResponse {
  return { ...head, body: [Buffer.from(Buffer.from(body).toString('base64'), 'latin1')] };
}
