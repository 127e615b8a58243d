/*
 * Registers global hotkeys by sending commands to the message thread and waiting for its reports.
 * An ID ties a report to its registration, which holds both the press handler and the function
 * that settles the pending promise. Reports only arrive once create has attached the listener, so
 * an instance has to come from there.
 */
import type { NativeShortcuts } from '../NativeDesktop';
import type { MessageThread } from './MessageThread';
import type { Report } from './messageLoopProtocol';
import { toHotkey } from './toHotkey';
import { VkKeyScan } from './win32';

interface Registration {
  accelerator: string;
  onPress(): void;
  onRegistered(isRegistered: boolean): void;
}

export class WindowsShortcuts implements NativeShortcuts {
  static create(thread: MessageThread): WindowsShortcuts {
    const shortcuts = new WindowsShortcuts(thread);
    thread.onReport((report) => shortcuts._handleReport(report));
    return shortcuts;
  }

  private readonly _registrations = new Map<number, Registration>();
  /**
   * Counts up and is never reused, so a late report can't reach a newer hotkey.
   */
  private _lastId = 0;

  constructor(private readonly _thread: MessageThread) {}

  async register(accelerator: string, onPress: () => void): Promise<boolean> {
    const hotkey = toHotkey(accelerator, VkKeyScan);
    if (!hotkey) return false;
    const id = ++this._lastId;
    const isRegistered = await new Promise<boolean>((onRegistered) => {
      // Stored before the command is sent, so that the answer finds its resolver.
      this._registrations.set(id, { accelerator, onPress, onRegistered });
      this._thread.send({ type: 'register-hotkey', id, ...hotkey });
    });
    if (!isRegistered) this._registrations.delete(id);
    return isRegistered;
  }

  unregister(accelerator: string): void {
    // A Map allows deletion during iteration. Accelerators are compared as exact text.
    for (const [id, registration] of this._registrations) {
      if (registration.accelerator !== accelerator) continue;
      this._registrations.delete(id);
      this._thread.send({ type: 'unregister-hotkey', id });
    }
  }

  private _handleReport(report: Report): void {
    if (report.type === 'hotkey') this._registrations.get(report.id)?.onPress();
    else if (report.type === 'hotkey-registered') {
      this._registrations.get(report.id)?.onRegistered(report.isRegistered);
    }
  }
}
