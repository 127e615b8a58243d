/*
 * Answers a page's request for a push registration and turns incoming pushes into notifications. A
 * stored registration is returned at once, otherwise a new one is made and the connection opened
 * straight after it. A device registered in an earlier run connects by timer instead. Both routes
 * end in the same connect method, which creates at most one client. Destroying the receiver runs
 * the shared cleanup, which stops the timer and the client and aborts the signal given to a
 * running registration.
 */
import { Cleanup } from '../../base/Cleanup';
import { createGlobalModelId } from '../../base/createGlobalModelId';
import { logErrorBound } from '../../base/logError';
import { NotificationType } from '../../model/enums/NotificationType';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { ShellMessages } from '../../platform/DesktopShell';
import type { NotificationManager } from '../notifications/NotificationManager';
import type { DataMessage } from './Client';
import { getPushSettings, type PushSettings } from './PushSettings';
import type { PushPayload } from './pushEncryption';
import {
  addPersistentId,
  type FcmRegistration,
  loadConfiguration,
  loadPersistentIds,
  type PushStorage,
} from './pushStorage';

/** In milliseconds. Loading the protocol code any earlier would delay the first window. */
const CONNECT_DELAY = 2000;

interface Options {
  messages: Pick<ShellMessages, 'onRequest'>;
  storage: PushStorage;
  manager: Pick<NotificationManager, 'show'>;
  serviceOrigin: string;
}

/** Registers this installation for push messages when a page asks, and shows the messages that arrive. */
export class DesktopFcmPushReceiver {
  static create(options: Options): DesktopFcmPushReceiver {
    const receiver = new DesktopFcmPushReceiver(options);
    const { _cleanup: cleanup } = receiver;
    cleanup.add(options.messages.onRequest(DesktopIpcAction.FCM_REGISTER, () => receiver._getRegistration()));
    const timer = setTimeout(
      () => receiver._connect().catch(logErrorBound('DesktopFcmPushReceiver')),
      CONNECT_DELAY,
    );
    // Without this, a receiver destroyed within the first two seconds would still start to
    // connect.
    cleanup.add(() => clearTimeout(timer));
    return receiver;
  }

  private readonly _cleanup = new Cleanup();
  /**
   * Set only while a registration is running, so that requests arriving meanwhile share it.
   */
  private _pendingRegistration: Promise<FcmRegistration> | undefined;
  private _hasClient = false;

  constructor(private readonly _options: Options) {}

  destroy(): void {
    this._cleanup.run();
  }

  private _getSettings(): PushSettings {
    return getPushSettings(this._options.serviceOrigin, process.env.VELMO_PUSH_CONFIG);
  }

  private async _getRegistration(): Promise<FcmRegistration> {
    const { fcm } = loadConfiguration(this._options.storage);
    if (fcm) return fcm;
    // There is no await between the storage check and this assignment, so two requests can't both
    // start a registration. Clearing the field when the promise settles lets a later request try
    // again after a failure.
    this._pendingRegistration ??= this._register().finally(() => {
      this._pendingRegistration = undefined;
    });
    return this._pendingRegistration;
  }

  private async _register(): Promise<FcmRegistration> {
    const settings = this._getSettings();
    const { registerForPush } = await import('./registerForPush');
    const registration = await registerForPush(settings, this._options.storage, this._cleanup.signal);
    // The connection reads its credentials from the storage, so it can only follow the
    // registration.
    await this._connect();
    return registration;
  }

  /** Does nothing if the device is not registered yet or is already connected. */
  private async _connect(): Promise<void> {
    const { storage } = this._options;
    const { gcm, keys } = loadConfiguration(storage);
    if (!gcm || !keys) return;
    const { Client } = await import('./Client');
    // This check has to come after the import. The timer and a registration can both be waiting
    // there, and the receiver may be destroyed in the meantime. From here to the assignment of the
    // flag nothing is awaited, so the second caller finds it set.
    if (this._hasClient || this._cleanup.signal.aborted) return;
    const client = Client.create({
      settings: this._getSettings(),
      identity: { androidId: gcm.androidId, securityToken: gcm.securityToken },
      keys,
      persistentIds: loadPersistentIds(storage).keys(),
      onMessage: (payload, message) => this._handleMessage(payload, message),
    });
    this._hasClient = true;
    // The client reconnects by itself until it is destroyed, so it must end with the receiver.
    this._cleanup.add(() => client.destroy());
  }

  private _handleMessage({ notification, data }: PushPayload, { persistentId, ttl = 0 }: DataMessage): void {
    // A push without a notification part is still shown, with empty texts.
    this._options.manager.show({
      id: createGlobalModelId(),
      type: NotificationType.PUSH_NOTIFICATION,
      title: notification?.title ?? '',
      body: notification?.body ?? '',
      icon: null,
      meta: { customData: parseCustomData(data?.customData) },
    });
    // The id is stored after the call to show, so a message for which that call throws isn't
    // recorded as received. The time is in milliseconds: a ttl of 60 gives 60,000 after now, and a
    // missing ttl gives now.
    if (persistentId) addPersistentId(this._options.storage, persistentId, Date.now() + ttl * 1000);
  }
}

/** A push whose custom data is invalid is still worth showing. */
function parseCustomData(text: string | null | undefined): unknown {
  // Missing and empty text skip the parser and give undefined, the same result as invalid JSON.
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}
