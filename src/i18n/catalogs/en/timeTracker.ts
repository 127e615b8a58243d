/**
 * Provides English time tracking texts to enLocale. The concurrent-time-tracking header, body and
 * action are read together: "it" in the body means the task named in the header, and "this one" in
 * the action means the new task, so reword them as a set.
 */
export const timeTrackerMessages = {
  'AppHeaderTimeTrackerBanner.your-work-has-been-added': 'Your work has been added to the timesheet',
  'AppHeaderTimeTrackerBanner.open-in-window': 'Open in window',
  'EditTimesheetModal.day': 'Day',
  'EditTimesheetModal.person': 'Person',
  'EditTimesheetModal.total': 'Total',
  '_.timeTracker.concurrent-time-tracking.action': 'Stop and start this one',
  '_.timeTracker.concurrent-time-tracking.body': 'Would you like to stop it and track this task instead?',
  '_.timeTracker.concurrent-time-tracking.header': 'You’re already tracking another task',
  '_.timeTracker.start-tracking': 'Start tracking',
  '_.timeTracker.stop-tracking': 'Stop tracking',
  '_.timeTracker.stop-tracking-dialog.body': 'You closed the window, but the timer is still running.',
  '_.timeTracker.stop-tracking-dialog.header': 'Stop tracking?',
};
