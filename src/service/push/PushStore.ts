import { randomBytes, randomUUID } from 'node:crypto';
import { DocumentStore } from '../storage/DocumentStore';
import type { ServiceClock } from '../storage/ServiceClock';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** Both values are 64-bit numbers in decimal. */
export interface PushDevice {
  readonly androidId: string;
  readonly securityToken: string;
}

/** A device's keys for message encryption, in base64url. */
export interface PushRegistration {
  readonly p256dh: string;
  readonly auth: string;
}

export interface WaitingMessage {
  readonly id: string;
  readonly persistentId: string;
  /** In seconds. */
  readonly ttl: number;
  readonly expiresAt: number;
  /** The encrypted payload in base64. */
  readonly rawData: string;
}

/** Too large for a JavaScript number, as real IDs are, but positive as a signed 64-bit number. */
const createLongNumber = () => String((randomBytes(8).readBigUInt64BE() >> 2n) | (1n << 62n));

/** What the push service knows. Except for installations, each document is owned by a device's ID. */
export class PushStore {
  readonly deviceTokens: DocumentStore<object>;
  readonly installationTokens: DocumentStore<object>;
  readonly registrations: DocumentStore<PushRegistration>;
  private readonly _devices: DocumentStore<PushDevice>;
  private readonly _messages: DocumentStore<WaitingMessage>;

  constructor(
    database: ServiceDatabase,
    private readonly _clock: ServiceClock,
  ) {
    this.deviceTokens = new DocumentStore(database, 'pushDeviceToken');
    this.installationTokens = new DocumentStore(database, 'pushInstallationToken');
    this.registrations = new DocumentStore(database, 'pushRegistration');
    this._devices = new DocumentStore(database, 'pushDevice');
    this._messages = new DocumentStore(database, 'pushMessage');
  }

  createDevice(): PushDevice {
    const device = { androidId: createLongNumber(), securityToken: createLongNumber() };
    this._devices.save(device.androidId, device.androidId, device);
    return device;
  }

  /** Returns null unless the security token is the device's own. */
  findDevice(androidId: string, securityToken: string | undefined): PushDevice | null {
    const device = this._devices.find(androidId)?.data;
    return device && device.securityToken === securityToken ? device : null;
  }

  addMessage(androidId: string, message: Omit<WaitingMessage, 'id' | 'expiresAt'>): void {
    const id = randomUUID();
    this._messages.save(androidId, id, { ...message, id, expiresAt: this._clock.now() + message.ttl * 1000 });
  }

  listMessages(androidId: string): WaitingMessage[] {
    return this._messages.list(androidId);
  }

  /** Deletes the messages that have expired, and those that the device has acknowledged. */
  pruneMessages(androidId: string, acknowledgedIds: readonly string[] = []): void {
    for (const { id, persistentId, expiresAt } of this.listMessages(androidId)) {
      if (expiresAt <= this._clock.now() || acknowledgedIds.includes(persistentId)) this._messages.delete(id);
    }
  }
}
