/*
 * Switches a board's e-mail address on the service and then records the outcome in the store. A
 * rejected request leaves the stored fields untouched.
 */
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpDisableBoardEmail, fetchSyncHttpEnableBoardEmail } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';

async function enable(access: ServiceAccess, board: BoardReference, defaultSectionId: string) {
  const { email } = await fetchSyncHttpEnableBoardEmail(access.authToken, board.id, defaultSectionId);
  // The address comes from the response, while the section is the one the caller chose. Both are
  // stored in a single change.
  changeBoard(access, board, () => ({
    emailToBoardAddress: email,
    emailToBoardDefaultSection: defaultSectionId,
  }));
}

async function disable(access: ServiceAccess, board: BoardReference) {
  await fetchSyncHttpDisableBoardEmail(access.authToken, board.id);
  changeBoard(access, board, () => ({ emailToBoardAddress: null }));
}

/** Turns on or off the address whose e-mails become cards. Turning it off keeps the default section. */
export function useSyncToggleBoardEmail() {
  return { enable: useServiceOperation(enable), disable: useServiceOperation(disable) };
}
