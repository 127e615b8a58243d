/*
 * Keeps the state of a simulated desktop in memory, where real shells would call the system. The
 * application creates trays and notifications and registers shortcuts here, and each object stays
 * in its list so that a test can inspect it later. User actions travel the other way: the driver
 * emits events on the recorded objects or calls `pressShortcut`, which runs the application's
 * callback synchronously.
 */
import type {
  DesktopShell,
  MenuItem,
  NotificationOptions,
  ShellApp,
  ShellNotification,
  ShellTray,
  TrayImage,
} from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import { isAccelerator } from './isAccelerator';

/** Normalises an accelerator, since the order and case of its keys don't matter. */
const sortKeys = (accelerator: string) => accelerator.toLowerCase().split('+').sort().join('+');

export class RecordedTray extends EventListeners implements ShellTray {
  title = '';
  menu: MenuItem[] = [];
  /**
   * Destroying a tray only sets this flag; the tray stays in the recorder's list.
   */
  isDestroyed = false;

  constructor(
    public icon: TrayImage,
    readonly tooltip: string,
  ) {
    super();
  }

  setIcon(icon: TrayImage): void {
    this.icon = icon;
  }

  setTitle(title: string): void {
    this.title = title;
  }

  setMenu(menu: MenuItem[]): void {
    this.menu = menu;
  }

  popUpMenu(menu: MenuItem[]): void {
    // Stored in the same field as the permanent menu, so the driver finds the items of either.
    this.menu = menu;
  }

  getBounds() {
    return { x: 0, y: 0, width: 16, height: 16 };
  }

  destroy(): void {
    this.isDestroyed = true;
  }
}

class RecordedNotification extends EventListeners implements ShellNotification {
  isClosed = false;

  constructor(readonly options: NotificationOptions) {
    super();
  }

  close(): void {
    // "close" is emitted at most once. The flag is set before the event, so a listener that calls
    // `close` again does not cause a loop.
    if (this.isClosed) return;
    this.isClosed = true;
    this.emit('close');
  }
}

/**
 * The state changes only when a test assigns it. "resume" is emitted by the driver's
 * `advanceClock`.
 */
export class RecordedPower extends EventListeners {
  state: 'active' | 'idle' | 'locked' = 'active';

  idleState(): 'active' | 'idle' | 'locked' {
    return this.state;
  }
}

/**
 * Stands in for the desktop features that a browser cannot provide. It only records their state, which tests
 * read and act on through `DesktopDriver`.
 */
export class DesktopRecorder {
  readonly trays: RecordedTray[] = [];
  readonly notifications: RecordedNotification[] = [];
  readonly power = new RecordedPower();
  readonly schemes: string[] = [];
  readonly openedUrls: string[] = [];
  readonly nativeCalls: string[] = [];
  applicationMenu: MenuItem[] = [];
  dockBadge = '';
  userModelId = '';
  isDockVisible = true;
  microphoneAccess: ReturnType<ShellApp['microphoneAccess']> = 'unknown';
  /** The messages of the confirm dialogs that pages have shown. Each dialog returns `dialogResult`. */
  readonly dialogs: string[] = [];
  dialogResult = true;
  loginItem = { openAtLogin: false, openAsHidden: false };

  /**
   * The keys are normalised accelerators: "Control+Alt+A" and "alt+control+a" both become
   * "a+alt+control".
   */
  private readonly _shortcuts = new Map<string, () => void>();

  /**
   * The arrow functions keep `this` bound to the recorder, so this object can be passed on by
   * itself.
   */
  readonly shortcuts: DesktopShell['shortcuts'] = {
    register: (accelerator, onPress) => {
      // An invalid accelerator and one that is already taken both give false, and neither changes
      // the map.
      if (!isAccelerator(accelerator) || this._shortcuts.has(sortKeys(accelerator))) return false;
      this._shortcuts.set(sortKeys(accelerator), onPress);
      return true;
    },
    unregister: (accelerator) => {
      this._shortcuts.delete(sortKeys(accelerator));
    },
  };

  readonly native: DesktopShell['native'] = {
    ping: () => {
      this.nativeCalls.push('ping');
    },
    requestReview: () => {
      this.nativeCalls.push('requestReview');
    },
    // Being async, it returns a rejected promise and does not throw at the call.
    signInWithApple: async () => {
      throw new Error('This desktop has no Sign in with Apple');
    },
  };

  confirmDialog(message: string): boolean {
    this.dialogs.push(message);
    return this.dialogResult;
  }

  createTray({ icon, tooltip }: { icon: TrayImage; tooltip: string }): RecordedTray {
    const tray = new RecordedTray(icon, tooltip);
    // Appended last, since the driver acts on the newest tray.
    this.trays.push(tray);
    return tray;
  }

  showNotification(options: NotificationOptions): RecordedNotification {
    const notification = new RecordedNotification(options);
    // Closed notifications remain listed, and for equal titles the driver picks the newest.
    this.notifications.push(notification);
    return notification;
  }

  /** Returns false if the shortcut is not registered. */
  pressShortcut(accelerator: string): boolean {
    const onPress = this._shortcuts.get(sortKeys(accelerator));
    onPress?.();
    // Compares the callback and not its result, so a callback that returns nothing still counts as
    // a press.
    return onPress !== undefined;
  }
}
