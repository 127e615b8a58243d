import { logError } from '../../../../base/logError';
import type { NotificationOptions, ShellNotification } from '../../../DesktopShell';
import { EventListeners } from '../../../EventListeners';
import { decodePng } from '../../decodePng';
import icon from '../../images/icon-64.png?inline';
import type { NativeNotifications } from '../../NativeDesktop';
import type { BusAddress, SessionBus, Variant } from './SessionBus';

const NAME = 'org.freedesktop.Notifications';
const DAEMON: BusAddress = { destination: NAME, path: '/org/freedesktop/Notifications', interface: NAME };
/** The action that a click on the notification itself invokes. */
const CLICK_ACTION = 'default';
const NEW_ID = 0;
const DEFAULT_TIMEOUT = -1;

/** IDs start again when the daemon restarts, so they only identify a notification together with the daemon. */
const getKey = (daemon: string, id: number) => `${daemon}/${id}`;

class BusNotification extends EventListeners implements ShellNotification {
  isClosed = false;
  /** Set once the daemon has accepted the notification. */
  dismiss: (() => void) | undefined;

  close(): void {
    if (this.isClosed) return;
    this.dismiss?.();
    this.handleClosed();
  }

  handleClosed(): void {
    if (this.isClosed) return;
    this.isClosed = true;
    this.emit('close');
  }
}

/** Shows notifications through the desktop's notification daemon. */
export class BusNotifications implements NativeNotifications {
  /** Rejects if there is no daemon and the bus cannot start one. */
  static async create(bus: SessionBus): Promise<BusNotifications> {
    const { values } = await bus.call(DAEMON, 'GetCapabilities');
    const notifications = new BusNotifications(bus, values[0] as string[]);
    const { _shown } = notifications;
    bus.onSignal(NAME, 'ActionInvoked', (sender, id: number, action: string) => {
      const notification = _shown.get(getKey(sender, id));
      if (action === CLICK_ACTION) notification?.emit('click');
      else notification?.emit('button', Number(action));
      // Not every daemon removes a notification after an action.
      notification?.close();
    });
    bus.onSignal(NAME, 'NotificationClosed', (sender, id: number) => {
      _shown.get(getKey(sender, id))?.handleClosed();
    });
    return notifications;
  }

  private readonly _shown = new Map<string, BusNotification>();
  private readonly _icon = decodePng(icon);

  constructor(
    private readonly _bus: SessionBus,
    private readonly _capabilities: string[],
  ) {}

  get buttonLimit(): number {
    return this._capabilities.includes('actions') ? 3 : 0;
  }

  show(options: NotificationOptions): ShellNotification {
    const notification = new BusNotification();
    this._send(notification, options).catch((error) => {
      logError(error, 'BusNotifications#show()');
      notification.handleClosed();
    });
    return notification;
  }

  /** Closes the notifications, because nothing would respond to their buttons any more. */
  destroy(): void {
    for (const notification of [...this._shown.values()]) notification.close();
  }

  private async _send(notification: BusNotification, options: NotificationOptions): Promise<void> {
    const { title, body, buttons = [], isSilent = false } = options;
    const { width, height, pixels } = this._icon;
    const hints: Record<string, Variant> = {
      'image-data': ['(iiibiiay)', [width, height, width * 4, true, 8, 4, pixels]],
      'suppress-sound': ['b', isSilent],
    };
    const actions = [CLICK_ACTION, '', ...buttons.flatMap((label, index) => [String(index), label])];
    // The title is always plain text.
    const text = this._capabilities.includes('body-markup') ? escapeMarkup(body) : body;
    const { sender, values } = await this._bus.call(DAEMON, 'Notify', [
      'susssasa{sv}i',
      'Velmo',
      NEW_ID,
      '',
      toBusString(title),
      toBusString(text),
      actions,
      Object.entries(hints),
      DEFAULT_TIMEOUT,
    ]);
    const id = values[0] as number;
    notification.dismiss = () => {
      // This fails if the notification or its daemon is already gone.
      this._bus.call({ ...DAEMON, destination: sender }, 'CloseNotification', ['u', id]).catch(() => {});
    };
    if (notification.isClosed) {
      notification.dismiss();
      return;
    }
    this._shown.set(getKey(sender, id), notification);
    notification.on('close', () => this._shown.delete(getKey(sender, id)));
  }
}

function escapeMarkup(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

/** A D-Bus string cannot contain null characters. */
function toBusString(text: string): string {
  return text.replaceAll('\0', '');
}
