import { SyncDesktopAppActivityManager } from '../../src/main/sync/SyncDesktopAppActivityManager';
import type { DesktopShell } from '../../src/platform/DesktopShell';
import type { TestDevice } from '../../src/service/testing/TestDevice';
import type { Random } from '../createRandom';
import type { SimulatedCloud } from './SimulatedCloud';
import { SimulatedConnection } from './SimulatedConnection';
import { SyncClient } from './SyncClient';

const UNLOCKED_SCREEN = { on: () => () => {}, idleState: () => 'active' } as unknown as DesktopShell['power'];

/** One installation in a random sync run: a client with two windows, on a connection of its own. */
export class RandomDevice {
  readonly connection: SimulatedConnection;
  readonly client: SyncClient;
  private _activity: SyncDesktopAppActivityManager;

  constructor(
    readonly name: string,
    /** Sends the user's REST requests, over a reliable connection. */
    readonly account: TestDevice,
    private readonly _cloud: SimulatedCloud,
    random: Random,
    /** Such a device stays in the background, because it only learns of changes by polling. */
    private readonly _isWebSocketDisabled = false,
  ) {
    this.connection = new SimulatedConnection(_cloud, random);
    this.client = new SyncClient({
      token: this._startSession(),
      serviceOrigin: _cloud.addConnection(name, this.connection),
      isWebSocketDisabled: _isWebSocketDisabled,
    });
    this._activity = this._watchActivity();
  }

  setFocused(isFocused: boolean): void {
    if (isFocused) this._activity.setAppWindowDidFocus();
    if (!isFocused || this._isWebSocketDisabled) this._activity.setAppWindowDidBlur();
  }

  /** The windows' writes are delivered first, since losing those in a crash would be expected. */
  restart(how: 'crash' | 'restart'): void {
    this.client.pages.deliverAll();
    this._activity.destroy();
    this.client[how]();
    this._activity = this._watchActivity();
  }

  /** Simulates the sign-out and new sign-in that follow a rejected token. */
  async signInAgain(): Promise<void> {
    this.client.pages.deliverAll();
    await this.client.session.logout();
    this.restart('restart');
    this.client.session.login(this._startSession());
  }

  close(): void {
    this._activity.destroy();
    this.client.remove();
  }

  private _startSession(): string {
    return this._cloud.service.sessions.start(this.account.userId, this.name);
  }

  private _watchActivity(): SyncDesktopAppActivityManager {
    const activity = SyncDesktopAppActivityManager.create(this.client.engine, UNLOCKED_SCREEN);
    if (this._isWebSocketDisabled) activity.setAppWindowDidBlur();
    return activity;
  }
}
