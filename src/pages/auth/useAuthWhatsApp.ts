/*
 * Derives flags for the two channels from the user's details and wraps the session's WhatsApp
 * calls. The flags follow `userDetails`, not the outcome of a call. Both channels share one
 * `useAccountAction`, so the loading flags and `errorStatus` tell which kind of action they
 * concern, but not which channel.
 */
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { useAccountAction } from './useAccountAction';
import { useAuth } from './useAuth';

/** The languages in which the service can send WhatsApp messages. */
export const WHATSAPP_LANGUAGES = 'en he es pt_BR de tr nl id it ar fr pl ru hi'.split(' ');

/**
 * The list writes regions with an underscore: "pt-BR" becomes "pt_BR" and is found, while "en-US"
 * becomes "en_US", matches nothing and gives undefined, as a missing locale does.
 */
export function getWhatsAppLanguageFromLocale(locale: string | null | undefined): string | undefined {
  return WHATSAPP_LANGUAGES.find((language) => language === locale?.replace('-', '_'));
}

type Changes<Operation extends 'updateWhatsApp' | 'updateWhatsAppWorkspace'> = Parameters<
  DesktopAuthPrerender[Operation]
>[0];

/** Reads and changes the settings of the two WhatsApp channels, for personal lists and for workspaces. */
export function useAuthWhatsApp() {
  const { auth, userDetails } = useAuth();
  const { action, isLoading, error, run } = useAccountAction<'enable' | 'disable' | 'update'>();
  const personal = userDetails?.whatsapp;
  const workspace = userDetails?.workspaceWhatsapp;
  // The personal channel's language wins if both channels have one.
  const language = personal?.language ?? workspace?.language;
  // Without a language the key is left out of the request altogether, not sent as undefined.
  const enable = (options: Parameters<typeof auth.enableWhatsApp>[0], channelLanguage: string | undefined) =>
    run('enable', () =>
      auth.enableWhatsApp({ ...options, ...(channelLanguage && { language: channelLanguage }) }),
    );
  return {
    isWhatsAppEnabled: !!personal,
    isWhatsAppRemindersEnabled: !!personal?.isReminders,
    isWhatsAppWorkspaceEnabled: !!workspace,
    isWhatsAppWorkspaceRemindersEnabled: !!workspace?.isReminders,
    isWhatsAppWorkspaceUserUpdatesEnabled: !!workspace?.isUserUpdates,
    isWhatsAppWorkspaceBoardUpdatesEnabled: !!workspace?.isBoardUpdates,
    language,
    isLoading,
    isDisablingLoading: isLoading && action === 'disable',
    isUpdatingLoading: isLoading && action === 'update',
    errorStatus: error,
    // Only this channel falls back to the language of the user's settings. The workspace channel
    // sends none if neither channel has one.
    enableWhatsApp: () =>
      enable(
        { type: 'personal', reminders: true },
        language ?? getWhatsAppLanguageFromLocale(userDetails?.webConfig?.language),
      ),
    enableWhatsAppWorkspace: () =>
      enable({ type: 'workspaces', reminders: true, userUpdates: true, boardUpdates: true }, language),
    disableWhatsApp: () => run('disable', () => auth.disableWhatsApp('personal')),
    disableWhatsAppWorkspace: () => run('disable', () => auth.disableWhatsApp('workspaces')),
    updateWhatsApp: (changes: Changes<'updateWhatsApp'>) => run('update', () => auth.updateWhatsApp(changes)),
    updateWhatsAppWorkspace: (changes: Changes<'updateWhatsAppWorkspace'>) =>
      run('update', () => auth.updateWhatsAppWorkspace(changes)),
  };
}
