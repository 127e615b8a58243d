import type { XEvent } from 'x11';
import type { NativeShortcuts } from '../../NativeDesktop';
import { Modifier, parseAccelerator } from './parseAccelerator';
import type { XConnection } from './XConnection';

const { CAPS_LOCK, NUM_LOCK } = Modifier;
/** The server counts the lock keys as modifiers, so a shortcut is grabbed once for each of their states. */
const LOCK_STATES = [0, CAPS_LOCK, NUM_LOCK, CAPS_LOCK | NUM_LOCK];
/** Leaves out the lock keys, the mouse buttons and the keyboard layout. */
const MODIFIER_MASK = 0xff & ~(CAPS_LOCK | NUM_LOCK);
const ASYNCHRONOUS = 1;

interface Grab {
  keycode: number;
  modifiers: number;
  onPress(): void;
}

/** Global shortcuts, as key grabs on the root window. */
export class XShortcuts implements NativeShortcuts {
  static create(connection: XConnection): XShortcuts {
    const shortcuts = new XShortcuts(connection);
    connection.on('KeyPress', (event) => shortcuts._handlePress(event));
    connection.on('KeyRelease', (event) => {
      shortcuts._lastRelease = event;
    });
    return shortcuts;
  }

  private readonly _grabs = new Map<string, Grab>();
  private _lastRelease: XEvent | undefined;

  constructor(private readonly _connection: XConnection) {}

  async register(accelerator: string, onPress: () => void): Promise<boolean> {
    const parsed = parseAccelerator(accelerator);
    const keycode = parsed && (await this._findKeycode(parsed.keysym));
    if (!parsed || keycode === undefined) return false;
    const { modifiers } = parsed;
    const { root } = this._connection;
    this._grabs.set(accelerator, { keycode, modifiers, onPress });
    const results = await Promise.allSettled(
      LOCK_STATES.map((locks) =>
        this._connection.request((client, done) =>
          client.GrabKey(root, 0, modifiers | locks, keycode, ASYNCHRONOUS, ASYNCHRONOUS, done),
        ),
      ),
    );
    const isGrabbed = results.every(({ status }) => status === 'fulfilled');
    if (!isGrabbed) this.unregister(accelerator);
    return isGrabbed;
  }

  unregister(accelerator: string): void {
    const grab = this._grabs.get(accelerator);
    if (!grab) return;
    this._grabs.delete(accelerator);
    const { root } = this._connection;
    for (const locks of LOCK_STATES) {
      this._connection
        .request((client, done) => client.UngrabKey(root, grab.keycode, grab.modifiers | locks, done))
        // This only fails if the connection has closed, which also ends the grab.
        .catch(() => {});
    }
  }

  /** Prefers a key that produces the symbol without Shift and in the first layout. */
  private async _findKeycode(keysym: number): Promise<number | undefined> {
    const { min_keycode: first, max_keycode: last } = this._connection.display;
    const keys = await this._connection.request<number[][]>((client, done) =>
      client.GetKeyboardMapping(first, last - first + 1, done),
    );
    for (const level of keys[0]?.keys() ?? []) {
      const index = keys.findIndex((keysyms) => keysyms[level] === keysym);
      if (index >= 0) return first + index;
    }
    return undefined;
  }

  private _handlePress({ keycode, buttons, time }: XEvent): void {
    // A held key repeats as a release and a press with the same timestamp.
    if (this._lastRelease?.keycode === keycode && this._lastRelease.time === time) return;
    const modifiers = buttons & MODIFIER_MASK;
    [...this._grabs.values()]
      .find((grab) => grab.keycode === keycode && grab.modifiers === modifiers)
      ?.onPress();
  }
}
