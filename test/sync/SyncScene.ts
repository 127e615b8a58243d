import { type MockInstance, onTestFinished, vi } from 'vitest';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import type { SyncRequestDto } from '../../src/model/store/merge/SyncRequestDto';
import type { StoreKind } from '../../src/model/store/StoreRecords';
import type { RecordData } from '../../src/service/kinds/RecordKind';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createRandom } from '../createRandom';
import { SimulatedCloud } from './SimulatedCloud';
import { SimulatedConnection } from './SimulatedConnection';
import { SyncClient } from './SyncClient';
import { seedAccounts } from './seedAccounts';
import { writeRecord } from './writeRecord';

interface SentRequest {
  path: string;
  since: number;
  body: SyncRequestDto | undefined;
}

/** Intercepts one HTTP request. Calling `forward` sends the request on to the service. */
type Interceptor = (forward: () => Promise<Response>) => Response | Promise<Response>;

interface Options {
  isWebSocketDisabled?: boolean;
  /** Interceptors for the requests that the client sends on start-up. */
  interceptors?: Interceptor[];
}

/**
 * The fixture for sync tests. Anna's laptop is a real client on a connection that the test controls. Her
 * phone and Bob's device are simple API clients. The test file must mock `ws` with `SimulatedSocket`.
 */
export class SyncScene {
  static async create(options: Options = {}): Promise<SyncScene> {
    const cloud = SimulatedCloud.start();
    const origin = cloud.addConnection('cloud', new SimulatedConnection(cloud, createRandom(1)));
    const phone = await TestDevice.signIn(origin, 'anna@example.com');
    const bob = await TestDevice.signIn(origin, 'bob@example.com');
    await seedAccounts(phone, bob);
    await bob.pull();
    const { token } = await TestDevice.signIn(origin, 'anna@example.com');
    const scene = new SyncScene(cloud, phone, bob, token, options);
    onTestFinished(() => scene._close());
    await scene.advance(100);
    return scene;
  }

  readonly connection: SimulatedConnection;
  readonly laptop: SyncClient;
  /** The HTTP requests that the laptop has sent. */
  readonly requests: SentRequest[] = [];
  /** Each of the laptop's next HTTP requests consumes one interceptor. */
  readonly interceptors: Interceptor[];
  private readonly _errors: MockInstance = vi.spyOn(console, 'error').mockImplementation(() => {});

  constructor(
    readonly cloud: SimulatedCloud,
    readonly phone: TestDevice,
    readonly bob: TestDevice,
    token: string,
    { isWebSocketDisabled = false, interceptors = [] }: Options,
  ) {
    vi.spyOn(console, 'info').mockImplementation(() => {});
    this.interceptors = interceptors;
    this.connection = new SimulatedConnection(cloud, createRandom(1));
    this._interceptRequests();
    const serviceOrigin = cloud.addConnection('laptop', this.connection);
    this.laptop = new SyncClient({ token, serviceOrigin, isWebSocketDisabled });
  }

  get window(): DesktopSyncPrerender {
    return this.laptop.windows[0] as DesktopSyncPrerender;
  }

  get errorLog(): string {
    return this._errors.mock.calls.join('\n');
  }

  /** The service's end of the laptop's socket. */
  get socket() {
    return this.cloud.service.sockets.socketsOf(this.phone.userId)[0];
  }

  /** Changes or creates a record in the laptop's window. */
  write(kind: StoreKind, id: string, changes: object): void {
    writeRecord(this.window, kind, this.shown(kind, id) ?? { id }, changes);
    this.laptop.pages.deliverAll();
  }

  shown(kind: StoreKind, id: string): object | undefined {
    return this.window.read()[kind].get(id);
  }

  /** Returns the service's copy of a record, even if it is deleted or hidden. */
  stored(kind: StoreKind, id: string): RecordData | undefined {
    return this.cloud.service.records.write(null, (changes) => changes.find(kind, id)?.data);
  }

  async writeOnPhone(kind: StoreKind, id: string, changes: object): Promise<void> {
    await this.phone.pull();
    await this.phone.push({ [kind]: [{ id, ...this.phone.get(kind, id), ...changes }] });
  }

  async advance(milliseconds: number): Promise<void> {
    await this.cloud.advance(milliseconds);
    this.laptop.pages.deliverAll();
  }

  private _interceptRequests(): void {
    const transmit = this.connection.fetch.bind(this.connection);
    this.connection.fetch = async (url, init) => {
      const { pathname: path, searchParams } = new URL(url);
      const body = init.body ? JSON.parse(String(init.body)) : undefined;
      this.requests.push({ path, since: Number(searchParams.get('updatedSince')), body });
      const forward = () => transmit(url, init);
      return this.interceptors.shift()?.(forward) ?? forward();
    };
  }

  private async _close(): Promise<void> {
    this.laptop.remove();
    await this.cloud.advance(0);
    this.cloud.close();
    vi.restoreAllMocks();
  }
}

/** Waits on the scene's fake clock. */
export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds));
}
