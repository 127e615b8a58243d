import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell } from '../../platform/DesktopShell';
import { GoogleTokenStore } from '../auth/providers/google/GoogleTokenStore';
import type { ThirdPartyAccounts } from '../auth/providers/ThirdPartyAccounts';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { wrapDesktopIpcAction } from './wrapDesktopIpcAction';

type Handler = (accounts: ThirdPartyAccounts, payload: unknown) => Promise<unknown>;

function readScopes(payload: unknown): string[] {
  const { scopes } = (payload ?? {}) as { scopes?: unknown };
  if (Array.isArray(scopes) && scopes.every((scope) => typeof scope === 'string')) return scopes;
  throw new TypeError('The scopes must be an array of strings');
}

const HANDLERS: Record<string, Handler> = {
  [DesktopIpcAction.GOOGLE_CONTACTS]: (accounts) => accounts.getGoogleContacts(),
  [DesktopIpcAction.GOOGLE_CALENDAR_CODE]: (accounts) => accounts.getGoogleCalendarCode(),
  [DesktopIpcAction.GOOGLE_ACCESS_TOKEN]: (accounts, payload) =>
    accounts.getGoogleAccessToken(readScopes(payload)),
  [DesktopIpcAction.MICROSOFT_CALENDAR_CODE]: (accounts) => accounts.getMicrosoftCalendarCode(),
  [DesktopIpcAction.MICROSOFT_ONE_DRIVE_ACCESS_TOKEN]: (accounts, payload) =>
    accounts.getOneDriveAccessToken(readScopes(payload)),
};

/** Handles pages' requests for Google and Microsoft accounts. The handlers stay registered until exit. */
export function handleThirdPartyAuthRequests(shell: DesktopShell, storage: DesktopStorageMain): void {
  let accounts: Promise<ThirdPartyAccounts> | undefined;
  // Imported lazily so that loading the OAuth library doesn't delay the main window.
  const loadAccounts = async () => {
    const { ThirdPartyAccounts } = await import('../auth/providers/ThirdPartyAccounts');
    return new ThirdPartyAccounts(shell, new GoogleTokenStore(storage));
  };
  for (const [message, handle] of Object.entries(HANDLERS)) {
    const handleRequest = async (_sender: unknown, payload: unknown) => {
      // Shared, because a new sign-in ends the one that is still waiting for the browser.
      accounts ??= loadAccounts();
      return handle(await accounts, payload);
    };
    shell.messages.onRequest(message, wrapDesktopIpcAction(handleRequest));
  }
}
