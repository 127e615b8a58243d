/*
 * Maps the two Meet paths to their components, importing each one only when its `load` is called,
 * so opening one page doesn't require the code of the other.
 */
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';

/** The pages that Google Meet shows during a call. */
export const meetScreen: ScreenDefinition = {
  name: 'meet',
  routes: [
    {
      path: ROUTES_PATHS.integrationGoogleMeetMain,
      load: async () => (await import('./MainStageRoute')).MainStageRoute,
    },
    {
      path: ROUTES_PATHS.integrationGoogleMeetSide,
      load: async () => (await import('./SidePanelRoute')).SidePanelRoute,
    },
  ],
};
