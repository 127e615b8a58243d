import { createECDH, randomUUID } from 'node:crypto';
import { encrypt } from 'http_ece';
import { z } from 'zod';
import type { StoredRecord } from '../storage/RecordChanges';
import type { ServiceClock } from '../storage/ServiceClock';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import type { ActivityItem } from '../updates/ActivityItem';
import type { Update } from '../updates/UpdateLog';
import type { PushChannel } from './PushChannel';
import { type PushRegistration, PushStore } from './PushStore';

/** In seconds. */
const DEFAULT_TTL = 86_400;

/** Clients can store anything in their settings. */
const WebConfig = z.object({ fcmTokens: z.array(z.string().catch('')) }).catch({ fcmTokens: [] });

export interface SendOptions {
  readonly ttl?: number | undefined;
  readonly persistentId?: string | undefined;
  /** For tests: damages the encrypted message. */
  readonly corrupt?: boolean | undefined;
}

/** Stands in for the third-party service that carries push messages to the users' devices. */
export class PushService {
  readonly store: PushStore;
  private _startingChannel: Promise<PushChannel> | undefined;
  private _channel: PushChannel | undefined;
  private _isDestroyed = false;

  constructor(database: ServiceDatabase, clock: ServiceClock) {
    this.store = new PushStore(database, clock);
  }

  /** The channel starts on first use, because loading its packages would delay the service's start. */
  getChannel(): Promise<PushChannel> {
    this._startingChannel ??= this._startChannel();
    return this._startingChannel;
  }

  sendNotification(user: StoredRecord, { text, quoteText = [] }: Update): void {
    const join = (items: readonly ActivityItem[]) => items.map((item) => item.text).join('');
    const cardId = text.find(({ type }) => type === 'card')?.id;
    const action = cardId && `velmo://velmo?action=opencardactivity&cardid=${encodeURIComponent(cardId)}`;
    this.send(user, {
      notification: { title: join(text), body: join(quoteText) },
      data: action ? { customData: JSON.stringify({ action }) } : {},
    });
  }

  /** Sends the payload to each registered token in the user's settings. */
  send(user: StoredRecord, payload: unknown, options: SendOptions = {}): void {
    const { ttl = DEFAULT_TTL, persistentId = randomUUID(), corrupt } = options;
    for (const token of new Set(WebConfig.parse(user.data.webConfig).fcmTokens)) {
      const registration = this.store.registrations.find(token);
      if (!registration) continue;
      const bytes = encryptPayload(payload, registration.data);
      if (corrupt) bytes.writeUInt8(bytes.readUInt8(bytes.length - 1) ^ 1, bytes.length - 1);
      this.store.addMessage(registration.owner, { persistentId, ttl, rawData: bytes.toString('base64') });
      // Deferred until the caller's transaction has ended, so that a message that is rolled back is not sent.
      setImmediate(() => this._deliver(registration.owner));
    }
  }

  closeAll(): void {
    this._channel?.closeAll();
  }

  destroy(): void {
    this._isDestroyed = true;
    this._channel?.destroy();
  }

  private async _startChannel(): Promise<PushChannel> {
    const { PushChannel } = await import('./PushChannel');
    this._channel = await PushChannel.create(this.store);
    if (this._isDestroyed) this._channel.destroy();
    return this._channel;
  }

  private _deliver(androidId: string): void {
    if (this._isDestroyed) return;
    // Delivery comes first, so that a message with a time to live of 0 reaches a connected device.
    this._channel?.deliver(androidId);
    this.store.pruneMessages(androidId);
  }
}

/** Throws if the registration's keys are invalid. */
export function encryptPayload(payload: unknown, { p256dh, auth }: PushRegistration): Buffer {
  const privateKey = createECDH('prime256v1');
  privateKey.generateKeys();
  const text = Buffer.from(JSON.stringify(payload));
  return encrypt(text, { version: 'aes128gcm', privateKey, dh: p256dh, authSecret: auth });
}
