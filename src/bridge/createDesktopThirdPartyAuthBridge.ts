import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { requestAction } from './requestAction';

export interface AuthorizationCode {
  code: string;
  codeVerifier: string;
}

const failure = (operation: string) => `createDesktopThirdPartyAuthBridge() - ${operation}()`;

/** Authorises third-party accounts. This needs the system browser, which only the main process can open. */
export function createDesktopThirdPartyAuthBridge(channel: PageChannel) {
  return Object.freeze({
    /** Resolves with null if the user has given up the sign-in. */
    async getGoogleCalendarAuthCode(): Promise<string | null> {
      const authorization = await requestAction<AuthorizationCode | null>(
        channel,
        DesktopIpcAction.GOOGLE_CALENDAR_CODE,
        failure('getGoogleCalendarAuthCode'),
      );
      return authorization?.code ?? null;
    },
    /** Resolves with null if the user has given up the sign-in. */
    getMicrosoftCalendarAuthCode: () =>
      requestAction<AuthorizationCode | null>(
        channel,
        DesktopIpcAction.MICROSOFT_CALENDAR_CODE,
        failure('getMicrosoftCalendarAuthCode'),
      ),
    getMicrosoftOneDriveAccessToken: ({ scopes }: { scopes: string[] }) =>
      requestAction<string>(
        channel,
        DesktopIpcAction.MICROSOFT_ONE_DRIVE_ACCESS_TOKEN,
        failure('getMicrosoftAccessToken'),
        { scopes },
      ),
    getGoogleContacts: () =>
      requestAction<unknown[]>(channel, DesktopIpcAction.GOOGLE_CONTACTS, failure('getGoogleContacts')),
    getGoogleAccessToken: ({ scopes }: { scopes: string[] }) =>
      requestAction<string>(channel, DesktopIpcAction.GOOGLE_ACCESS_TOKEN, undefined, { scopes }),
  });
}
