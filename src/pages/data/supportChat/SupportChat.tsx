/*
 * Runs the support chat from a shared status atom. When the status becomes "opening", the identity
 * token and the chat script are loaded in parallel and kept in state. Effects then boot the chat,
 * send it the user's settings and show it, in that order, and the status becomes "open". Closing
 * sets the status to "closed", which hides the chat but keeps it loaded for the next time.
 */
import { useAtom } from 'jotai';
import { useEffect, useMemo, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { DISABLE_INTERCOM_USS_KEY } from '../../../model/config/storageKeys';
import { SETTINGS_INTERCOM_APP_ID } from '../../../model/config/thirdPartyServices';
import { getAppVersion } from '../../../model/getAppVersion';
import { runtime } from '../../../model/runtime';
import { captureException } from '../../../model/utils/captureException';
import { getBrowserDetails } from '../../../model/utils/getBrowserDetails';
import { getOsDetails } from '../../../model/utils/getOsDetails';
import { useAuth } from '../../auth/useAuth';
import { useUserId } from '../../auth/useUserId';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { fetchSyncHttpIntercomUserVerification } from '../account/accountRequests';
import { loadOutsideScript } from '../outsideFiles/loadOutsideScript';
import { useServiceRequest } from '../rest/useServiceRequest';
import { supportChatStatusAtom } from './useIntercom';

type ChatCommand = (
  name: 'boot' | 'update' | 'show' | 'hide' | 'onHide' | 'shutdown',
  value?: unknown,
) => void;

/**
 * The fixed ID lets a later successful load remove the message that an earlier failure left
 * behind.
 */
const ERROR_TOAST_ID = 'support-chat-error';

/** Loads the third party's chat when the user asks for it, and tells it who the user is. */
export function SupportChat() {
  const [status, setStatus] = useAtom(supportChatStatusAtom);
  const toasts = useMiniToastNotifications();
  const fetchIdentity = useServiceRequest(fetchSyncHttpIntercomUserVerification);
  const [chat, setChat] = useState<{ readonly command: ChatCommand; readonly userHash: string } | null>(null);
  const settings = useChatSettings(chat?.userHash);

  const load = useStableCallback(async () => {
    try {
      // Throwing inside the `try` block makes a disabled chat take the same path as a failed load:
      // the status is reset and the user sees the error.
      if (sessionStorage.getItem(DISABLE_INTERCOM_USS_KEY) === '1') throw new Error('The chat is disabled');
      // If either request fails, `chat` stays null, so the chat is never booted without a token
      // for the user.
      const [{ token }, command] = await Promise.all([
        fetchIdentity(),
        loadOutsideScript<ChatCommand>({
          src: `${getOutsideOrigin('intercom')}/widget/${SETTINGS_INTERCOM_APP_ID}`,
          globalName: 'Intercom',
        }),
      ]);
      toasts.delete(ERROR_TOAST_ID);
      setChat({ command, userHash: token });
    } catch (error) {
      captureException(error);
      // Returning to "closed" also makes `isNeeded` false. The next request turns it true again,
      // which starts another attempt.
      setStatus('closed');
      toasts.set({ ...errorNotification(<FormattedMessage id="SupportChat.error" />), id: ERROR_TOAST_ID });
    }
  });
  const isNeeded = status === 'opening' && !chat;
  useEffect(() => {
    if (isNeeded) void load();
  }, [isNeeded, load]);

  const command = chat?.command;
  // Effects run in the order of their declaration, so this one must stay above the two that send
  // "update" and "show": once the command arrives, "boot" has to come first.
  useEffect(() => {
    if (!command) return;
    command('boot', { app_id: SETTINGS_INTERCOM_APP_ID, hide_default_launcher: true });
    return () => command('shutdown');
  }, [command]);
  useEffect(() => {
    // The chat also reads this global variable.
    Object.assign(window, { intercomSettings: settings });
    // Before the script has loaded there is no command, and only the global variable is set.
    command?.('update', settings);
  }, [command, settings]);

  // Covers both "opening" and "open". If the effect depended on `status` itself, its own
  // `setStatus('open')` would run the cleanup and hide the chat that was just shown.
  const isShown = status !== 'closed';
  useEffect(() => {
    if (!command || !isShown) return;
    // Read before "show", because the chat may take the focus. The element gets it back when the
    // chat reports that it was hidden.
    const opener = document.activeElement;
    command('onHide', () => {
      setStatus('closed');
      if (opener instanceof HTMLElement) opener.focus();
    });
    command('show');
    setStatus('open');
    return () => command('hide');
  }, [command, isShown, setStatus]);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, () => setStatus('closed'));
  // The shortcut is registered only while the chat is open, so at other times this component
  // doesn't claim the key.
  return <KeyboardShortcutsGlobal shortcuts={status === 'open' ? [closeShortcut] : []} />;
}

function useChatSettings(userHash: string | undefined) {
  const { direction } = useI18n();
  const { userDetails, userEmail } = useAuth();
  const userId = useUserId();
  const name = userDetails?.name;
  // The memoized object keeps its identity until one of the listed values changes, so the chat
  // isn't sent an update on every render.
  return useMemo(
    () => ({
      app_id: SETTINGS_INTERCOM_APP_ID,
      email: userEmail,
      name,
      user_hash: userHash,
      user_id: userId,
      alignment: direction === 'rtl' ? 'left' : 'right',
      browser: getBrowserDetails(),
      platform: getPlatform(),
      os: getOsDetails(),
      version: getAppVersion(),
      hide_default_launcher: true,
      env: 'prod',
    }),
    [direction, name, userEmail, userHash, userId],
  );
}

/**
 * The bridge is optional. Without it, as on any desktop platform other than "darwin" and "win32",
 * the result is "unknown".
 */
function getPlatform(): 'mac-app' | 'win-app' | 'unknown' {
  const platform = runtime.VelmoDesktopBridge?.platform;
  if (platform === 'darwin') return 'mac-app';
  return platform === 'win32' ? 'win-app' : 'unknown';
}
