/*
 * Keeps one mute flag that is read and set through shell messages, and broadcasts it after each
 * set so that listeners can follow.
 */
import { Cleanup } from '../../base/Cleanup';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { ShellMessages } from '../../platform/DesktopShell';

/** Holds the mute state of notifications. It is shared by all windows and is not persisted. */
export class NotificationMute {
  static create(messages: ShellMessages): NotificationMute {
    const mute = new NotificationMute();
    mute._cleanup.add(
      messages.onRead(DesktopIpcAction.NOTIFICATIONS_READ_MUTE, () => ({ isMuted: mute._isMuted })),
    );
    mute._cleanup.add(
      messages.onSend(DesktopIpcAction.NOTIFICATIONS_SET_MUTE, (_, event) => {
        // Only the literal true mutes. A missing event, a missing field or another value, such as
        // 1, unmutes.
        mute._isMuted = (event as { isMuted?: unknown } | undefined)?.isMuted === true;
        messages.broadcast(DesktopIpcAction.NOTIFICATIONS_MUTE_CHANGE, { isMuted: mute._isMuted });
      }),
    );
    return mute;
  }

  private readonly _cleanup = new Cleanup();
  private _isMuted = false;

  destroy(): void {
    this._cleanup.run();
  }
}
