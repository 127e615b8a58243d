import { TaskGroupsView } from '../enums/TaskGroupsView';

// Keys in the settings store
export const AUTH_TOKEN_LS_KEY = 'auth';
/** The `AuthStatusCode` that says why the service has ended the last session, until the user has read it. */
export const SESSION_END_REASON_LS_KEY = 'velmo.auth:session-end-reason';
export const USER_SEARCH_LS_KEY = 'velmo.web-4.recentSearches.1';
/** Read by the main window's first script, before the application has loaded. */
export const DOCUMENT_TITLE_CACHE_LS_KEY = 'velmo-document-title-cache';
export const APP_HEADER_PRODUCT_UPDATE_LAST_ID_LS = 'app-header-product-update:last-update-id-ls';
/** A JSON array of `DesktopKeyCapture` objects. */
export const DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS = 'velmo.electron:new-task-hotkey';
/** "1" or "0". The shortcut is enabled if the key is absent. */
export const DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS = `${DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS}-toggle`;

// Keys in the page's own storage
export const AUTH_OPTION_LAST_USED_LS_KEY = 'auth.option.last-used';
/** "1" disables the support chat. */
export const DISABLE_INTERCOM_USS_KEY = 'disable-intercom-uss';
export const SW_LOCALE_KEY = 'service-worker:i18n-locale';

// Per-user keys, which are saved in the settings store under this prefix and removed at sign-out
export const USER_SESSION_STORAGE_PREFIX = 'velmo.user-session-storage:';
export const TASK_GROUPS_ALL_TASKS_FILTER_USS_KEY = 'task.groups-filter:all-tasks';
export const TASK_GROUPS_MYDAY_FILTER_USS_KEY = 'task.groups-filter:today';
/** Followed by the list's ID. */
export const TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX = 'task.groups-filter:category:';
/** Followed by the label's ID. */
export const TASK_GROUPS_LABEL_FILTER_USS_KEY_PREFIX = 'task.groups-filter:label:';
export const TASK_GROUPS_VIEW_USS_KEY = 'task.groups-view';
export const TASK_GROUPS_VIEW_USS_KEY_DEFAULT = TaskGroupsView.SINGLE_COLUMN;
export const USER_SETTINGS_NOTIFICATION_ENABLED_USS = 'user-settings:notification-enabled';
/** Read by the main window's first script, before the application has loaded. */
export const USER_SETTINGS_THEME_USS = 'user-settings:theme';
/** Half-typed new items, for the case that Velmo crashes. */
export const NEW_ITEM_DRAFTS_USS_KEY = 'new-item-drafts';
/** The uploads that haven't ended. */
export const KEPT_UPLOADS_USS_KEY = 'kept-uploads';
export const CARD_TAGS_MAX_MODE_ENABLED_USS = 'card-tags-max-mode-enabled-uss';
export const DEFAULT_IS_EXPANDED_CARD_TAGS = true;

// Per-user keys of what the user has typed and not sent. They are saved under this prefix and the user's ID, and kept
// at sign-out for the user's next session
export const UNSENT_USER_VALUES_PREFIX = 'velmo.unsent-user-values:';
export const COMMENT_DRAFTS_USS_KEY = 'commentDrafts';
export const CARD_DRAFT_USS_KEY = 'cardDraft';
export const FIELD_DRAFTS_USS_KEY = 'fieldDrafts';
export const PENDING_EVENT_WRITES_USS_KEY = 'calendar/pending-event-writes';

/** The default view is a user setting, which a page gets only with the service's first response. */
export const DEFAULT_VIEW_PATH_CACHE_LS_KEY = 'velmo-default-view-path-cache';
