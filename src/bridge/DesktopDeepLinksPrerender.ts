/*
 * Carries deep-link messages from the channel to page listeners. `create` connects the channel to
 * `_handleAction`, which either emits an action or stores it in the queue that `onAction` drains.
 */
import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

export type DeepLinkAction = ReadonlyMap<string, string>;

/** Delivers deep-link actions to the main window. Actions are queued until the first listener subscribes. */
export class DesktopDeepLinksPrerender {
  static create(channel: PageChannel): DesktopDeepLinksPrerender {
    const deepLinks = new DesktopDeepLinksPrerender();
    channel.on(DesktopIpcAction.DEEP_LINK, (action: DeepLinkAction) => deepLinks._handleAction(action));
    return deepLinks;
  }

  private readonly _emitter = createSingleEventEmitter<DeepLinkAction>();
  private readonly _queue: DeepLinkAction[] = [];

  /** Delivers any queued actions immediately, newest first. */
  onAction(listener: (action: DeepLinkAction) => void): () => void {
    // Subscribe before draining, or the queued actions would be emitted to nobody.
    const off = this._emitter.on(listener);
    // Even an empty map is truthy, so the loop stops only when the queue is empty.
    for (let action = this._queue.pop(); action; action = this._queue.pop()) this._emitter.emit(action);
    return off;
  }

  private _handleAction(action: DeepLinkAction): void {
    // Queueing resumes whenever the listener count is back at zero.
    if (this._emitter.listenerCount() === 0) this._queue.push(action);
    else this._emitter.emit(action);
  }
}
