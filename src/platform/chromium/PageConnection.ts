import { decodePlainData, encodePlainData } from '../../base/plainData';
import type { DevToolsEvent, DevToolsPipe } from './DevToolsPipe';
import type { PageMessage, ShellMessage } from './installPageChannel';

export const OWN_ORIGIN = 'https://localhost';

/** One document: each load makes a new one, and what was meant for the last must not reach it. */
interface OwnDocument {
  readonly contextId: number;
  /** Messages wait here until the page's receiving function is known. */
  waiting: string[];
  receiver?: string;
}

/** The road between the shell and the document in a window's top frame, closed to every other frame and origin. */
export class PageConnection {
  private _document: OwnDocument | undefined;

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _sessionId: string,
    private readonly _topFrameId: string,
    private readonly _names: { binding: string; receiver: string },
    private readonly _onMessage: (message: PageMessage) => void,
  ) {}

  /** Reaches nobody while no document of ours is there: the next one reads the present state when it starts. */
  deliver(text: string): void {
    const document = this._document;
    if (!document) return;
    if (document.receiver) this._call(document.receiver, text);
    else document.waiting.push(text);
  }

  answer(id: string, error: string | null, value: unknown): void {
    const answer: ShellMessage = ['answer', id, error, value];
    this.deliver(encodePlainData(answer));
  }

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
    this._document = context.origin === OWN_ORIGIN ? { contextId: context.id, waiting: [] } : undefined;
  }

  private _receive(call: { name?: string; payload?: string; executionContextId?: number }): void {
    const document = this._document;
    if (!document || call.name !== this._names.binding || call.executionContextId !== document.contextId)
      return;
    const message = decodePlainData(call.payload ?? '') as PageMessage;
    if (message[0] === 'hello') void this._takeReceiver(document);
    this._onMessage(message);
  }

  private async _takeReceiver(document: OwnDocument): Promise<void> {
    const name = JSON.stringify(this._names.receiver);
    const { result } = await this._pipe
      .send(
        'Runtime.evaluate',
        {
          expression: `{ const receive = self[${name}]; delete self[${name}]; receive }`,
          contextId: document.contextId,
        },
        this._sessionId,
      )
      // The page has gone on to another document, or closed.
      .catch(() => ({ result: undefined }));
    if (!result?.objectId) return;
    document.receiver = result.objectId;
    for (const text of document.waiting) this._call(result.objectId, text);
    document.waiting = [];
  }

  private _call(objectId: string, text: string): void {
    this._pipe
      .send(
        'Runtime.callFunctionOn',
        {
          objectId,
          functionDeclaration: 'function (text) { this(text); }',
          arguments: [{ value: text }],
          silent: true,
        },
        this._sessionId,
      )
      // The document has gone meanwhile, and its messages with it.
      .catch(() => {});
  }
}
