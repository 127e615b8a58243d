/**
 * Supplies the English texts for creating, showing and deleting custom views. Callers must fill
 * the placeholders: `{boardName} from {spaceName}` with Launch and Marketing gives `Launch from
 * Marketing`. The catalog test compares placeholder names, so renaming one here affects each
 * translation that uses it as well as the callers. Most durations have their number in the text,
 * but the 12-month option takes `{count}`. IDs need not match the wording: `week-3` reads `In two
 * weeks`, which fits counting the current week as the first. The curly apostrophe in `team’s` has
 * no meaning in message syntax, whereas a straight one can escape a following brace.
 */
export const customViewsMessages = {
  'AppSidebarCreateCustomViewModal.dropDown.duration.label': 'Duration',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.12months': 'Next {count} months',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.14days': 'Next 14 days',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.4weeks': 'Next 4 weeks',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.7days': 'Next 7 days',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.none': 'Click to select duration',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.tomorrow': 'Tomorrow',
  'AppSidebarCreateCustomViewModal.dropDown.sources.label': 'Sources',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.allBoards': 'All boards from {spaceName}',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.multipleBoards':
    'Multiple boards from {spaceName}',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.none': 'Click to select source',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.sections': 'Sections from {spaceName}',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.singleBoard': '{boardName} from {spaceName}',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.label': 'Timeframe',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.month': 'Last 4 weeks',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.none': 'Click to select',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.person': 'Person',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.task': 'Task',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.threeMonths': 'Last 3 months',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.twoWeeks': 'Last 14 days',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.week': 'Last 7 days',
  'AppSidebarCreateCustomViewModal.option.boardsAndSections.description':
    'One view with multiple sections from multiple boards',
  'AppSidebarCreateCustomViewModal.option.completedTasks.description':
    'One view to see which tasks have been completed and by whom',
  'AppSidebarCreateCustomViewModal.option.completedTasks.title': 'Completed tasks',
  'AppSidebarCreateCustomViewModal.option.dueDate.description':
    'One view for all your team’s tasks organized by due date',
  'AppSidebarCreateCustomViewModal.option.people.description':
    'One view for all your team’s tasks organized by people',
  'AppSidebarCreateCustomViewModal.option.people.title': 'People',
  'AppSidebarCreateCustomViewModal.option.timeTracking.description':
    'One view to track how much time was spent on each task and by who',
  'AppSidebarCreateCustomViewModal.option.timeTracking.title': 'Time tracking',
  'AppSidebarCreateCustomViewModal.title': 'Create a view organized by',
  'CustomViewSection.last-month': 'Last Month',
  'CustomViewSection.last-week': 'Last week',
  'CustomViewSection.next-week': 'Next week',
  'CustomViewSection.six-months': '6 Months',
  'CustomViewSection.this-month': 'This month',
  'CustomViewSection.this-week': 'This week',
  'CustomViewSection.week-3': 'In two weeks',
  'CustomViewSection.week-4': 'In three weeks',
  'TasksToolbarRemoveCustomViewModal.content':
    'Only the view will be deleted, your tasks will stay where they are.',
  'TasksToolbarRemoveCustomViewModal.title': 'Delete {customViewName}?',
};
