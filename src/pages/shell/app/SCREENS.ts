import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { boardsScreen } from '../../screens/boards/boardsScreen';
import { calendarScreen } from '../../screens/calendar/calendarScreen';
import { customViewsScreen } from '../../screens/customViews/customViewsScreen';
import { groceryScreen } from '../../screens/grocery/groceryScreen';
import { meetScreen } from '../../screens/meet/meetScreen';
import { myDayScreen } from '../../screens/myDay/myDayScreen';
import { onboardingScreen } from '../../screens/onboarding/onboardingScreen';
import { searchScreen } from '../../screens/search/searchScreen';
import { tasksScreen } from '../../screens/tasks/tasksScreen';
import { workspacesScreen } from '../../screens/workspaces/workspacesScreen';

/** The screens of the main window. */
export const SCREENS: readonly ScreenDefinition[] = [
  // Sidebar rows appear in this order.
  myDayScreen,
  tasksScreen,
  calendarScreen,
  boardsScreen,
  customViewsScreen,
  groceryScreen,
  workspacesScreen,
  searchScreen,
  onboardingScreen,
  meetScreen,
];
