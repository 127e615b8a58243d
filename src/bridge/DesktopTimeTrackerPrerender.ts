/*
 * Sends one-way commands for the time-tracker window to the main process and tells page listeners
 * when that window has closed. `create` links the channel's message to the `_closed` emitter, so
 * an instance made with the constructor alone would never report a close.
 */
import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

/** Controls the time-tracker window. */
export class DesktopTimeTrackerPrerender {
  static create(channel: PageChannel): DesktopTimeTrackerPrerender {
    const timeTracker = new DesktopTimeTrackerPrerender(channel);
    channel.on(DesktopIpcAction.TIME_TRACKER_CLOSED, () => timeTracker._closed.emit());
    return timeTracker;
  }

  private readonly _closed = createSingleEventEmitter();

  constructor(private readonly _channel: PageChannel) {}

  show({ cardId, startTime }: { cardId: string; startTime: number }): void {
    this._channel.send(DesktopIpcAction.TIME_TRACKER_SHOW, { cardId, startTime });
  }

  close(isImmediate = false): void {
    this._channel.send(DesktopIpcAction.TIME_TRACKER_CLOSE, isImmediate);
  }

  openCard(cardId: string): void {
    this._channel.send(DesktopIpcAction.TIME_TRACKER_OPEN_CARD, cardId);
  }

  /** The "close" event fires when the user closes the window. */
  on(_event: 'close', listener: () => void): void {
    // The emitter's unsubscribe function is not passed on, so callers must keep the listener and
    // give the same function to `off`.
    this._closed.on(listener);
  }

  off(_event: 'close', listener: () => void): void {
    this._closed.off(listener);
  }
}
