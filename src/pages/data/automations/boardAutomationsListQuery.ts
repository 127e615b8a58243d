import { atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { authSelectors } from '../account/authSelectors';
import { fetchSyncHttpBoardAutomations } from './automationRequests';

/** Incrementing this loads the lists again. */
export const requestIdState = atom(0);

/** A board's automations, in the service's order. Reading it suspends until the list has loaded. */
export const boardAutomationsListQuery = atomFamily((boardId: string | null) =>
  atom(async (get, { signal }) => {
    if (boardId === null) return [];
    get(requestIdState);
    return fetchSyncHttpBoardAutomations(get(authSelectors.authToken), boardId, signal);
  }),
);
