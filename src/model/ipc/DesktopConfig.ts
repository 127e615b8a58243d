const ORIGIN = 'https://localhost';

/** The URLs of the pages that the windows load. */
export const DesktopConfig = Object.freeze({
  DESKTOP_URI: `${ORIGIN}/renderer/index.html`,
  DESKTOP_NEW_TASK_MODAL_URI: `${ORIGIN}/renderer/new-task-modal.html`,
  DESKTOP_PREFERENCES_MODAL_URI: `${ORIGIN}/renderer/preferences-modal.html`,
  DESKTOP_TIME_TRACKER_MODAL_URI: `${ORIGIN}/renderer/time-tracker.html`,
});
