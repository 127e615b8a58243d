import { decodePlainData, encodePlainData } from '../../base/plainData';
import type { DevToolsEvent, DevToolsPipe } from './DevToolsPipe';
import type { PageMessage, ShellMessage } from './page/PageMessage';

export const OWN_ORIGIN = 'https://localhost';

/** The script and global names that are injected into each of the application's own pages. */
export interface PagePreparation {
  readonly binding: string;
  readonly receiver: string;
  /** Runs before the scripts of each document. */
  readonly script: string;
}

/**
 * The state of one loaded document. It is replaced on each load, so old messages never reach a new document.
 */
interface OwnDocument {
  readonly contextId: number;
  /** Whether the page has sent its first message. */
  hasGreeted: boolean;
  /** Messages are queued here until the page's receiver function is known. */
  waiting: string[];
  receiver?: string;
}

/** Connects the shell to the document in a window's top frame. Other frames and origins cannot use it. */
export class PageConnection {
  /** Resolves once the script is registered. A document that loads before that may have no connection. */
  readonly prepared: Promise<unknown>;

  private _document: OwnDocument | undefined;

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _sessionId: string,
    private readonly _topFrameId: string,
    private readonly _preparation: PagePreparation,
    private readonly _onMessage: (message: PageMessage) => void,
  ) {
    this._sendCommand('Runtime.enable');
    this._sendCommand('Runtime.addBinding', { name: _preparation.binding });
    this.prepared = _pipe
      .send('Page.addScriptToEvaluateOnNewDocument', { source: _preparation.script }, _sessionId)
      // This only fails if the window has already closed.
      .catch(() => {});
  }

  /** False while no application page is loaded, for example after a crash. */
  get isOpen(): boolean {
    return this._document !== undefined;
  }

  /** Whether the shell's script has run in the page. */
  get isConnected(): boolean {
    return this._document?.hasGreeted ?? false;
  }

  /**
   * Drops the message if no application page is loaded. The next page reads the current state on start-up.
   */
  deliver(text: string): void {
    const document = this._document;
    if (document?.receiver) this._call(document.receiver, text);
    else document?.waiting.push(text);
  }

  respond(id: string, error: string | null, value: unknown): void {
    this.deliver(encodePlainData(['response', id, error, value] satisfies ShellMessage));
  }

  /** Called when the page has crashed. */
  close(): void {
    this._document = undefined;
  }

  handleEvent({ method, params }: DevToolsEvent): void {
    if (method === 'Runtime.executionContextsCleared') this._document = undefined;
    else if (method === 'Runtime.executionContextCreated') this._open(params.context);
    else if (method === 'Runtime.bindingCalled') this._receive(params);
  }

  private _open(context: {
    id: number;
    origin: string;
    auxData: { isDefault: boolean; frameId: string };
  }): void {
    const { isDefault, frameId } = context.auxData;
    if (!isDefault || frameId !== this._topFrameId) return;
    this._document =
      context.origin === OWN_ORIGIN ? { contextId: context.id, hasGreeted: false, waiting: [] } : undefined;
  }

  private _receive(call: { name?: string; payload?: string; executionContextId?: number }): void {
    const document = this._document;
    const isOurs = call.name === this._preparation.binding && call.executionContextId === document?.contextId;
    if (!document || !isOurs) return;
    const message = decodePlainData(call.payload ?? '') as PageMessage;
    if (message[0] === 'hello') {
      document.hasGreeted = true;
      void this._takeReceiver(document);
    }
    this._onMessage(message);
  }

  private async _takeReceiver(document: OwnDocument): Promise<void> {
    const name = JSON.stringify(this._preparation.receiver);
    const response = await this._pipe
      .send(
        'Runtime.evaluate',
        {
          expression: `{ const receive = self[${name}]; delete self[${name}]; receive }`,
          contextId: document.contextId,
          // The shell intercepts a close through the "beforeunload" dialog, which Chromium only shows after a
          // user gesture in the page.
          userGesture: true,
        },
        this._sessionId,
      )
      // The page has navigated away or closed.
      .catch(() => undefined);
    const receiver = response?.result.objectId;
    if (!receiver) return;
    document.receiver = receiver;
    for (const text of document.waiting) this._call(receiver, text);
    document.waiting = [];
  }

  private _call(receiver: string, text: string): void {
    this._sendCommand('Runtime.callFunctionOn', {
      objectId: receiver,
      functionDeclaration: 'function (text) { this(text); }',
      arguments: [{ value: text }],
      silent: true,
    });
  }

  private _sendCommand(method: string, parameters?: object): void {
    this._pipe.sendAndForget(method, parameters, this._sessionId);
  }
}
