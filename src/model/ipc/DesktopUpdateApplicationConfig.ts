/** The names of the updater's IPC messages. */
export const DesktopUpdateApplicationConfig = Object.freeze({
  UPDATE_READY: 'ipc-main:update-application:ready',
  INSTALL: 'ipc-renderer:update-application:install',
});
