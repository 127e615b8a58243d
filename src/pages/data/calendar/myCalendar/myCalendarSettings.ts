import { atomWithStorage } from 'jotai/utils';

// These settings belong to this computer, whoever is signed in.
const createSetting = <Value>(name: string, defaultValue: Value) =>
  atomWithStorage(`myCalendar/${name}`, defaultValue, undefined, { getOnInit: true });

export const myCalendarShowWeekendState = createSetting('showWeekend', true);
export const myCalendarSidebarState = createSetting('sidebar', false);
export const myCalendarShowPersonalTasksState = createSetting('showPersonalTasks', true);
export const myCalendarShowWorkspaceTasksState = createSetting('showWorkspaceTasks', true);
