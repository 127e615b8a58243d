import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { requestAction } from './requestAction';

/** Requests from a page to its window and to the operating system. */
export class DesktopIpc {
  constructor(private readonly _channel: PageChannel) {}

  /** Hides the new-task window. Has no effect in other windows. */
  close(): void {
    this._channel.send(DesktopIpcAction.CLOSE);
  }

  /** Tells the main process that the page has rendered its content. Small windows are only shown after that. */
  reportRendered(): void {
    this._channel.send(DesktopIpcAction.RENDERED);
  }

  /** Resolves to whether the application starts at login, after changing that if a value is given. */
  openAtLogin(isOn?: boolean): Promise<boolean> {
    return requestAction(this._channel, DesktopIpcAction.LOGIN_ITEM, 'DesktopIpc.openAtLogin()', isOn);
  }

  getMacosMicrophoneAccessStatus(): Promise<string> {
    return requestAction(
      this._channel,
      DesktopIpcAction.MICROPHONE_STATUS,
      'DesktopIpc.getMacosMicrophoneAccessStatus()',
    );
  }

  openSystemMicrophoneSettings(): Promise<boolean> {
    return requestAction(
      this._channel,
      DesktopIpcAction.MICROPHONE_OPEN_SETTINGS,
      'DesktopIpc.openSystemMicrophoneSettings()',
    );
  }
}
