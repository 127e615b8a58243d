/** The two messages of the updater. */
export const DesktopUpdateApplicationConfig = Object.freeze({
  UPDATE_READY: 'ipc-main:update-application:ready',
  INSTALL: 'ipc-renderer:update-application:install',
});
