import { join } from 'node:path';
import { SmallStore } from '../../src/main/storage/SmallStore';
import { ENCRYPTED_STORE_KEYS, VELMO_SMALL_STORE_FILENAME_NEW } from '../../src/main/storage/storeKeys';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { createSecretStorage } from '../../src/platform/secrets/createSecretStorage';
import { readSystemKey } from '../../src/platform/secrets/readSystemKey';
import { type RunningService, type ServiceOptions, startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';

export interface AccountOptions extends Pick<ServiceOptions, 'onMail' | 'settings'> {
  /** "demo" fills the account with sample lists and boards. */
  seed?: 'empty' | 'demo';
  /** The view that the user saw last, on which the application opens. A new user's is "myday". */
  lastView?: 'allmytasks' | 'myday';
}

/** An account on its own in-memory service, which runs in this process with the test routes enabled. */
export class TestAccount {
  static async create({
    seed = 'empty',
    lastView = 'allmytasks',
    ...options
  }: AccountOptions = {}): Promise<TestAccount> {
    const service = await startService({ ...options, hasTestControls: true });
    const email = seed === 'demo' ? 'nora@example.com' : 'anna@example.com';
    const device = await TestDevice.signIn(service.origin, email, seed);
    await device.request('PUT', '/me', { webConfig: { defaultViewLastViewed: lastView } });
    return new TestAccount(service, email, device);
  }

  constructor(
    readonly service: RunningService,
    readonly email: string,
    /**
     * A second device of the same user. Use `push` to seed records, and `pull` and `all` to see what has
     * reached the service.
     */
    readonly device: TestDevice,
  ) {}

  /**
   * Writes a new session token and the `stored` values to the data folder, so that the application starts
   * signed in.
   */
  async signIn(dataFolder: string, secretKey: string, stored: Record<string, string> = {}): Promise<void> {
    const { auth_token: token } = await this.device.post('/__test/session', { email: this.email });
    const store = SmallStore.open(join(dataFolder, VELMO_SMALL_STORE_FILENAME_NEW), {
      secrets: createSecretStorage({ readSystemKey, secretKey }),
      secretKeys: ENCRYPTED_STORE_KEYS,
    });
    store.set(AUTH_TOKEN_LS_KEY, token);
    for (const [key, value] of Object.entries(stored)) store.set(key, value);
    store.flush();
  }

  close(): Promise<void> {
    this.device.disconnect();
    return this.service.close();
  }
}
