/** The names of the IPC messages, except those of the settings store and the updater. */
export const DesktopIpcAction = Object.freeze({
  // Store and synchronisation
  READ_SYNC: 'ipc-renderer:sync:read-sync',
  SYNC: 'ipc-renderer:sync:sync',
  UPDATE_SYNC: 'ipc-renderer:sync:update',
  SYNC_EVENT: 'ipc-main:sync:event',

  // Session
  AUTH_READ: 'ipc-renderer:auth:read',
  AUTH_COMMAND: 'ipc-renderer:auth:command',
  AUTH_PLAIN_COMMAND: 'ipc-renderer:auth:plain-command',
  AUTH_EVENT: 'ipc-main:auth:event',
  AUTH_ASSIGN_USER_DETAILS: 'ipc-main:auth:assign-user-details',

  // Third-party accounts
  GOOGLE_CONTACTS: 'ipc-renderer:third-party:google-contacts',
  GOOGLE_CALENDAR_CODE: 'ipc-renderer:third-party:google-calendar-code',
  GOOGLE_ACCESS_TOKEN: 'ipc-renderer:third-party:google-access-token',
  MICROSOFT_CALENDAR_CODE: 'ipc-renderer:third-party:microsoft-calendar-code',
  MICROSOFT_ONE_DRIVE_ACCESS_TOKEN: 'ipc-renderer:third-party:microsoft-one-drive-access-token',

  // Experiments
  AB_RESET: 'ipc-renderer:ab-service:reset',
  AB_FETCH: 'ipc-renderer:ab-service:fetch',
  AB_SET_EXPERIMENTS: 'ipc-renderer:ab-service:set-experiments',
  AB_EXPERIMENTS_UPDATE: 'ipc-main:ab-service:experiments-update',

  // Notifications
  NOTIFICATIONS_SET_MUTE: 'ipc-renderer:notifications:set-mute',
  NOTIFICATIONS_READ_MUTE: 'ipc-renderer:notifications:read-mute',
  NOTIFICATIONS_SCHEDULE: 'ipc-renderer:notifications:schedule',
  NOTIFICATIONS_CANCEL: 'ipc-renderer:notifications:cancel',
  NOTIFICATIONS_CANCEL_ALL: 'ipc-renderer:notifications:cancel-all',
  NOTIFICATIONS_MUTE_CHANGE: 'ipc-main:notifications:mute-change',
  NOTIFICATIONS_SHOW_REQUEST: 'ipc-main:notifications:show-request',
  NOTIFICATIONS_CLICK: 'ipc-main:notifications:on-notification-click',
  FCM_REGISTER: 'ipc-renderer:fcm:register',

  // Changes that can't be saved
  SAVE_STATUS_READ: 'ipc-renderer:save-status:read',
  SAVE_STATUS_CHANGE: 'ipc-main:save-status:change',
  SAVE_STATUS_ANSWER: 'ipc-renderer:save-status:answer',

  // Downloads
  DOWNLOAD_END: 'ipc-main:downloads:end',
  DOWNLOADS_OPEN_FOLDER: 'ipc-renderer:downloads:open-folder',

  // Windows
  EDIT_TEXT_FIELD: 'ipc-renderer:text-field:edit',
  NEW_TASK_MODAL_SHOW: 'ipc-main:new-task-modal:show',
  NEW_TASK_MODAL_HIDE: 'ipc-main:new-task-modal:hide',
  NEW_TASK_MODAL_READY: 'ipc-renderer:new-task-modal:ready',
  CLOSE: 'ipc-renderer:ipc:close',
  RENDERED: 'ipc-renderer:ipc:rendered',
  DEEP_LINK: 'ipc-main:deep-links:action',
  TIME_TRACKER_SHOW: 'ipc-renderer:time-tracker:show',
  TIME_TRACKER_CLOSE: 'ipc-renderer:time-tracker:close',
  TIME_TRACKER_OPEN_CARD: 'ipc-renderer:time-tracker:open-card',
  TIME_TRACKER_CLOSED: 'ipc-main:time-tracker:closed',
  RATE_US: 'ipc-renderer:rate-us',
  LOGIN_ITEM: 'ipc-renderer:login-item',
  MICROPHONE_STATUS: 'ipc-renderer:microphone:status',
  MICROPHONE_OPEN_SETTINGS: 'ipc-renderer:microphone:open-settings',
});
