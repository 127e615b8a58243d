/*
 * Lets callers listen to and close a notification before the real one exists. Once the promise
 * resolves, the real one's events are passed on; if it rejects, the error is only logged.
 */
import { logError } from '../../base/logError';
import type { ShellNotification } from '../DesktopShell';
import { EventListeners } from '../EventListeners';

/** Stands for a notification that is shown as soon as the native desktop has loaded. */
export class DeferredNotification extends EventListeners implements ShellNotification {
  static create(shown: Promise<ShellNotification>): DeferredNotification {
    const notification = new DeferredNotification();
    shown.then((target) => notification._attach(target), logError.bound('DeferredNotification'));
    return notification;
  }

  private _target: ShellNotification | undefined;
  private _isClosed = false;

  close(): void {
    this._isClosed = true;
    this._target?.close();
  }

  private _attach(target: ShellNotification): void {
    this._target = target;
    target.on('click', () => this.emit('click'));
    target.on('button', (index) => this.emit('button', index));
    target.on('close', () => this.emit('close'));
    // Carries out a `close` that came too early. The listeners are already attached, so the
    // resulting event isn't lost.
    if (this._isClosed) target.close();
  }
}
