import { expect, test } from 'vitest';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { getLocationPathnameParams } from './getLocationPathnameParams';
import {
  getBoardUrl,
  getCardUrl,
  getCategoryUrl,
  getMyDayUrl,
  getTaskDeselectedUrl,
  getTaskUrl,
} from './urls';

test.each([
  ['/', { taskGroupsType: TaskGroupsType.ALL_TASKS, selectedTaskId: null }],
  ['/tasks/lists/a%2Fb', { taskGroupsType: TaskGroupsType.CATEGORY, selectedCategoryId: 'a/b' }],
  [
    '/tags/tag/l/tasks/t',
    { taskGroupsType: TaskGroupsType.LABEL, selectedLabelId: 'l', selectedTaskId: 't' },
  ],
  ['/workspaces/w', { taskGroupsType: TaskGroupsType.MYDAY, isMyDay: true, selectedWorkspaceId: 'w' }],
  ['/boards/b', { isBoard: true, selectedBoardActivityId: false, selectedTaskActivityId: false }],
  ['/boards/b/activity/a', { selectedBoardActivityId: 'a', selectedTaskActivityId: false }],
  ['/boards/b/tasks/t/activity/a', { selectedBoardActivityId: false, selectedTaskActivityId: 'a' }],
  [
    '/boards/b/activity/tasks/t/activity',
    {
      taskGroupsType: TaskGroupsType.BOARD,
      isBoard: false,
      selectedBoardId: 'b',
      selectedTaskId: 't',
      selectedBoardActivityId: true,
      selectedTaskActivityId: true,
    },
  ],
])('parses the path %s', (path, expected) => {
  expect(getLocationPathnameParams(path)).toMatchObject(expected);
});

const at = (pathname: string) => ({ pathname, search: '?filters=%7B%7D&FEATURE_X=1' });

test.each([
  [getCategoryUrl('?filters=%7B%7D&FEATURE_X=1', 'a/b'), '/tasks/lists/a%2Fb?FEATURE_X=1'],
  [getBoardUrl('', 'b 1', { taskId: 't', members: true }), '/boards/b%201/tasks/t'],
  [getBoardUrl('', 'b', { activityId: true, tags: true }), '/boards/b/activity'],
  [getBoardUrl('', 'b', { archive: true, automations: true }), '/boards/b/archive'],
  [getCardUrl('?filters=x', 'b', 'c', true, 'a'), '/boards/b/activity/tasks/c/activity/a?filters=x'],
  [getMyDayUrl('', { calendarId: 'me@x', eventId: '1' }), '/myday/events/me%40x/1'],
  // A task opened from My Day must stay under /myday, because My Day's panes read that path.
  [getTaskUrl(at('/myday'), { taskId: 't' }), '/myday/tasks/t?FEATURE_X=1'],
  [
    getTaskUrl({ pathname: '/', search: '' }, { taskId: 't', taskActivity: true }),
    '/tasks/all/tasks/t/activity',
  ],
  [
    getTaskUrl(at('/tasks/lists/l/tasks/s'), { taskId: 't', taskActivity: true }),
    '/tasks/lists/l/tasks/t?FEATURE_X=1',
  ],
  [getTaskDeselectedUrl(at('/tags/tag/l/tasks/t'), true), '/tags/tag/l?filters=%7B%7D&FEATURE_X=1'],
  [getTaskDeselectedUrl(at('/boards/b/activity/tasks/t')), '/boards/b/activity?FEATURE_X=1'],
])('builds the URL %s', (url, expected) => {
  expect(url).toBe(expected);
});

test('getMyDayUrl throws for an event ID without a calendar ID', () => {
  expect(() => getMyDayUrl('', { eventId: 'e' })).toThrow(
    'getMyDayUrl(): Not implemented \'{"eventId":"e"}\'',
  );
});
