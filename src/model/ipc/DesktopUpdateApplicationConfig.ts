/** The names of the updater's IPC messages. */
export const DesktopUpdateApplicationConfig = Object.freeze({
  UPDATE_READY: 'ipc-main:update-application:ready',
  /** Sent by each new page, because it has missed the earlier broadcasts. */
  REPORT_IF_READY: 'ipc-renderer:update-application:report-if-ready',
  INSTALL: 'ipc-renderer:update-application:install',
});
