import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { tasksScreen } from '../../screens/tasks/tasksScreen';

/** The screens of the main window, in the order of their sidebar rows. */
export const SCREENS: readonly ScreenDefinition[] = [tasksScreen];
