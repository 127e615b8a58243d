import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import { isTextFieldCommand } from '../../model/ipc/TextFieldCommand';
import { isMacStore } from '../../model/PlatformConfig';
import type { DesktopShell } from '../../platform/DesktopShell';
import { wrapDesktopIpcAction } from './wrapDesktopIpcAction';

const MICROPHONE_SETTINGS = {
  darwin: 'x-apple.systempreferences:com.apple.preference.security?Privacy_Microphone',
  win32: 'ms-settings:privacy-microphone',
};

/** Handles pages' requests to the operating system. The handlers stay registered until the process exits. */
export function handleSystemRequests({ app, downloads, messages, native, platform }: DesktopShell): void {
  const isMac = platform === 'darwin';
  messages.onRequest(
    DesktopIpcAction.MICROPHONE_STATUS,
    wrapDesktopIpcAction(() => (isMac ? app.microphoneAccess() : 'unknown')),
  );
  messages.onRequest(
    DesktopIpcAction.MICROPHONE_OPEN_SETTINGS,
    wrapDesktopIpcAction(() => app.openExternal(MICROPHONE_SETTINGS[platform])),
  );
  messages.onRequest(
    DesktopIpcAction.LOGIN_ITEM,
    wrapDesktopIpcAction((_sender, isOn) => {
      if (typeof isOn === 'boolean') app.setLoginItem({ openAtLogin: isOn, openAsHidden: isOn });
      return app.getLoginItem().openAtLogin;
    }),
  );
  messages.onSend(DesktopIpcAction.EDIT_TEXT_FIELD, (sender, command) => {
    if (isTextFieldCommand(command)) sender.edit(command);
  });
  downloads.on('end', (download) => messages.broadcast(DesktopIpcAction.DOWNLOAD_END, download));
  messages.onRequest(DesktopIpcAction.DOWNLOADS_OPEN_FOLDER, () => downloads.openFolder());
  if (isMac && isMacStore()) messages.onSend(DesktopIpcAction.RATE_US, () => native.requestReview());
}
