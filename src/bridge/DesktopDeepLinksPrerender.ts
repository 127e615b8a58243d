import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

export type DeepLinkAction = ReadonlyMap<string, string>;

/** Deep-link actions for the main window; those that come before the first listener wait for it. */
export class DesktopDeepLinksPrerender {
  static create(channel: PageChannel): DesktopDeepLinksPrerender {
    const deepLinks = new DesktopDeepLinksPrerender();
    channel.on(DesktopIpcAction.DEEP_LINK, (action: DeepLinkAction) => deepLinks._handleAction(action));
    return deepLinks;
  }

  private readonly _emitter = createSingleEventEmitter<DeepLinkAction>();
  private readonly _queue: DeepLinkAction[] = [];

  /** Hands out the waiting actions newest first. */
  onAction(listener: (action: DeepLinkAction) => void): () => void {
    const off = this._emitter.on(listener);
    for (let action = this._queue.pop(); action; action = this._queue.pop()) this._emitter.emit(action);
    return off;
  }

  private _handleAction(action: DeepLinkAction): void {
    if (this._emitter.listenerCount() === 0) this._queue.push(action);
    else this._emitter.emit(action);
  }
}
