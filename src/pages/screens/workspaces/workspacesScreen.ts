import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { WorkspaceDialogs } from './WorkspaceDialogs';

export const workspacesScreen: ScreenDefinition = {
  name: 'workspaces',
  routes: [
    { path: ROUTES_PATHS.workspace, load: async () => (await import('./WorkspaceRoute')).WorkspaceRoute },
  ],
  DeepLinks: WorkspaceDialogs,
};
