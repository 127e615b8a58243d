import { once } from 'node:events';
import { WebSocket } from 'ws';
import { KIND_NAMES, type KindName, keyOf, type RecordData } from '../kinds/RecordKind';

interface SyncBody {
  readonly syncId?: number;
  readonly lastUpdateDate: number;
  readonly models: Record<KindName, { readonly statusCode: number; readonly items: RecordData[] }>;
}

type Pushed = Partial<Record<KindName, readonly RecordData[]>>;

/** A minimal signed-in client for tests. It stores the records that it receives without merging them. */
export class TestDevice {
  static async signIn(origin: string, email = 'anna@example.com', seed = 'empty'): Promise<TestDevice> {
    const response = await fetch(`${origin}/__test/session`, {
      method: 'POST',
      body: JSON.stringify({ email, seed }),
    });
    const session = (await response.json()) as { auth_token: string };
    const device = new TestDevice(origin, session.auth_token);
    await device.pull();
    return device;
  }

  readonly records = new Map<string, RecordData>();
  lastUpdateDate = 0;
  private _syncId = 1;
  private _socket: WebSocket | null = null;
  private readonly _messages: { type?: string; [name: string]: unknown }[] = [];

  constructor(
    readonly origin: string,
    readonly token: string,
  ) {}

  get userId(): string {
    return this.all('user')[0]?.id as string;
  }

  get(kind: KindName, id: unknown): RecordData | undefined {
    return this.records.get(keyOf(kind, id));
  }

  all(kind: KindName): RecordData[] {
    return [...this.records].filter(([key]) => key.startsWith(`${kind}/`)).map(([, record]) => record);
  }

  // biome-ignore lint/suspicious/noExplicitAny: tests read response bodies without declaring their types
  async request(method: string, path: string, body?: unknown): Promise<{ status: number; body: any }> {
    const response = await fetch(this.origin + path, {
      method,
      headers: { 'X-Velmo-Auth': this.token, 'Content-Type': 'application/json; charset=UTF-8' },
      ...(body !== undefined && { body: JSON.stringify(body) }),
    });
    return { status: response.status, body: await response.json() };
  }

  /** Returns the response body. Throws unless the status is 200. */
  async post(path: string, body: unknown = {}): Promise<ReturnType<typeof JSON.parse>> {
    const response = await this.request('POST', path, body);
    if (response.status !== 200)
      throw new Error(`${path}: ${response.status} ${JSON.stringify(response.body)}`);
    return response.body;
  }

  pull(): Promise<SyncBody> {
    return this.push({});
  }

  async push(records: Pushed): Promise<SyncBody> {
    const since = this.lastUpdateDate;
    const response = await this.post(
      `/sync?updatedSince=${since}&includeNonVisible=${since > 0}`,
      this._createRequest(records),
    );
    this._applyResponse(response);
    return response;
  }

  async connect(): Promise<void> {
    const socket = new WebSocket(`${this.origin.replace('http', 'ws')}/sync/socket`);
    this._socket = socket;
    socket.on('message', (data) => this._messages.push(JSON.parse(String(data))));
    await once(socket, 'open');
    this.send({
      type: 'authenticate',
      authToken: this.token,
      apiVersion: 1,
      clientId: 'test',
      platform: 'mac',
      lastUpdateDate: this.lastUpdateDate,
    });
    await this.receive('authSuccess');
  }

  send(message: object): void {
    this._socket?.send(JSON.stringify(message));
  }

  pushOverSocket(records: Pushed): void {
    this.send({
      type: 'syncUpdateOrCreate',
      authToken: this.token,
      lastUpdateDate: this.lastUpdateDate,
      syncRequestDto: this._createRequest(records),
    });
  }

  /** Waits for the next socket message of this type, discarding earlier messages of other types. */
  async receive(type: string): Promise<{ readonly [name: string]: unknown }> {
    for (;;) {
      const message = this._messages.shift();
      if (!message) {
        await once(this._socket as WebSocket, 'message', { signal: AbortSignal.timeout(2000) });
      } else if (message.type === type) {
        if (message.syncResponseDto) this._applyResponse(message.syncResponseDto as SyncBody);
        return message;
      }
    }
  }

  /** Sends a ping and returns true if the pong is the only unread message once it arrives. */
  async hasNoPendingMessages(): Promise<boolean> {
    const before = this._messages.length;
    this.send({ type: 'ping' });
    while (!this._messages.some(({ type }) => type === 'pong'))
      await once(this._socket as WebSocket, 'message');
    return before === 0 && this._messages.splice(0).length === 1;
  }

  disconnect(): void {
    this._socket?.close();
  }

  private _createRequest(records: Pushed): object {
    const models = KIND_NAMES.map((kind) => [kind, { items: records[kind] ?? [] }]);
    return { syncId: ++this._syncId, models: Object.fromEntries(models) };
  }

  private _applyResponse({ lastUpdateDate, models }: SyncBody): void {
    for (const kind of KIND_NAMES) {
      for (const item of models[kind].items) this.records.set(keyOf(kind, item.id), item);
    }
    this.lastUpdateDate = lastUpdateDate;
  }
}
