/**
 * Supplies English texts for notifications, sharing and task activity to enLocale, which also
 * serves as the fallback for other languages. The same event code can have two wordings. Under
 * NotificationsMenuUpdatesTab it is a whole sentence, so ADDED_SUBTASK with Ana and Report gives
 * "Ana added a subtask to Report"; under task-activity-notifications it is only "added a subtask",
 * with no actor or task. The two sets of codes differ: CHANGED_PRIORITY is only in the first,
 * POSTPONED_TASK only in the second. Renames need the old and the new name. Renaming a key means
 * renaming it in the translations too, or they stop matching.
 */
export const notificationsMessages = {
  'ActivityUpdate.inviteApproved': 'Member added to workspace',
  'ActivityUpdate.inviteSettled': 'Another admin has already answered this request',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo needs your permission to <cta>enable reminders and calendar notifications</cta>',
  'AllowWebNotificationsNotificationBar.tooltip.image-description':
    'To turn on notifications, make sure to click "Allow" on your browser.',
  'AppHeader.notificationFilter.all': 'All',
  'AppHeader.notificationFilter.important': 'Important',
  'AppHeader.notificationFilter.label': 'Filter notifications',
  'AppHeader.notifications.clearAll': 'Clear all',
  'AppHeaderNotifications.news-and-tips': 'News and tips',
  'AppHeaderNotifications.noUpdates': 'You’re all caught up!',
  'InAppNotification.buttons.close': 'Close',
  'NotificationsMenu.tabs.invitations': 'Invitations',
  'NotificationsMenu.tabs.updates': 'Updates',
  'NotificationsMenuNoNotifications.text': 'No new notifications',
  'NotificationsMenuUpdatesTab.button.clear': 'Clear',
  'NotificationsMenuUpdatesTab.notification.user.ACCEPTED_CATEGORY':
    '{refUser} accepted your invitation to {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.ACCEPTED_TASK':
    '{refUser} accepted your invitation to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.ADDED_SUBTASK': '{refUser} added a subtask to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.ADDED_TASK_TO_SHARED_CATEGORY':
    '{refUser} added a task to {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.ADDED_USER_COMMENT':
    '{refUser} added a comment to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.ASSIGNED_TASK': '{refUser} assigned {taskTitle} to you',
  'NotificationsMenuUpdatesTab.notification.user.ATTACHED_FILE': '{refUser} attached a file to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_CATEGORY_NAME':
    '{refUser} renamed {oldCategoryName} to {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_DUE':
    '{refUser} changed the due date of {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_NOTE': '{refUser} changed the note of {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_PRIORITY':
    '{refUser} changed the priority of {taskTitle} to {priority}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_SUBTASK_TITLE':
    '{refUser} renamed a subtask of {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.CHANGED_TASK_TITLE':
    '{refUser} renamed {oldTaskTitle} to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.COMPLETED_SUBTASK':
    '{refUser} completed a subtask of {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.COMPLETED_TASK': '{refUser} completed {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.DELETED_FILE': '{refUser} deleted a file from {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.REJECTED_CATEGORY':
    '{refUser} declined your invitation to {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.REJECTED_TASK':
    '{refUser} declined your invitation to {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.REMOVED_TASK_FROM_SHARED_CATEGORY':
    '{refUser} removed {taskTitle} from {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.SHARED_CATEGORY':
    '{refUser} shared the list {categoryName} with you',
  'NotificationsMenuUpdatesTab.notification.user.SHARED_TASK': '{refUser} shared {taskTitle} with you',
  'NotificationsMenuUpdatesTab.notification.user.USER_COMMENT': '{refUser} commented on {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.USER_LEFT_CATEGORY':
    '{refUser} left the list {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.USER_LEFT_TASK': '{refUser} left {taskTitle}',
  'NotificationsMenuUpdatesTab.notification.user.USER_REMOVED_FROM_CATEGORY':
    '{refUser} removed you from the list {categoryName}',
  'NotificationsMenuUpdatesTab.notification.user.USER_REMOVED_FROM_TASK':
    '{refUser} removed you from {taskTitle}',
  'SharingNotification.title.list': '{userName} shared a list with you',
  'SharingNotification.title.task': '{userName} shared a task with you',
  'SharingNotifications.title.list': '{userName} shared a list with you',
  'SharingNotifications.title.task': '{userName} shared a task with you',
  'TaskActivityInviteListMembers.headline': 'Get it done together',
  'TaskActivityInviteListMembers.inviteListMembers': 'Invite list members',
  'TaskActivityInviteListMembers.textLine1': 'Share this list with others',
  'TaskActivityInviteListMembers.textLine2': 'and follow every update here',
  'TaskActivityNoNotificationsEmptyState.headline': 'No activity yet',
  'TaskActivityNoNotificationsEmptyState.illustrationAlt': 'No activity',
  'TaskActivityNoNotificationsEmptyState.textline': 'Updates on this task will show up here',
  '_.inviteRequest.approve': 'Approve',
  '_.inviteRequest.deny': 'Deny',
  '_.notifications.event.title': 'Upcoming event',
  '_.notifications.task.body': 'Here’s your reminder. Click for details',
  '_.notifications.task.title': '{title}',
  'task-activity-notifications.taskActivity.ADDED_SUBTASK': 'added a subtask',
  'task-activity-notifications.taskActivity.ASSIGNED_TASK': 'assigned this task',
  'task-activity-notifications.taskActivity.ATTACHED_FILE': 'attached a file',
  'task-activity-notifications.taskActivity.CHANGED_DUE': 'changed the due date',
  'task-activity-notifications.taskActivity.CHANGED_NOTE': 'changed the note',
  'task-activity-notifications.taskActivity.CHANGED_SUBTASK_TITLE': 'renamed a subtask',
  'task-activity-notifications.taskActivity.CHANGED_TASK_TITLE': 'renamed this task',
  'task-activity-notifications.taskActivity.COMPLETED_SUBTASK': 'completed a subtask',
  'task-activity-notifications.taskActivity.COMPLETED_TASK': 'completed this task',
  'task-activity-notifications.taskActivity.DELETED_FILE': 'deleted a file',
  'task-activity-notifications.taskActivity.POSTPONED_TASK': 'postponed this task',
  'task-activity-notifications.taskActivity.USER_REMOVED_FROM_TASK': 'removed a member from this task',
};
