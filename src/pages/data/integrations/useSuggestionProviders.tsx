import { useSetAtom } from 'jotai';
import { useEffect, useState } from 'react';
import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { savedFilterCountAtom } from '../myDay/useMyDaySuggestionsFilter';
import { useSyncSuggestionProviders } from '../myDay/useSyncSuggestionProviders';
import { RequestErrorMessage } from '../rest/RequestErrorMessage';
import type { SuggestionProviders } from './integrationRequests';
import { useExternalConnection } from './useExternalConnection';

/** Reads and changes which third-party task services My Day takes suggestions from. */
export function useSuggestionProviders(onLoadError: () => void) {
  const toasts = useMiniToastNotifications();
  const { fetchProvidersStatus: load, toggleProvider: save } = useSyncSuggestionProviders();
  const { connect, abort } = useExternalConnection();
  const setSavedCount = useSetAtom(savedFilterCountAtom);
  const [providers, setProviders] = useState<SuggestionProviders | null>(null);
  /** The provider that is being connected or switched. */
  const [pending, setPending] = useState<ExternalProvider | null>(null);

  const showError = (error: unknown) => {
    captureException(error);
    toasts.set({
      ...errorNotification(<RequestErrorMessage error={error} fallback="_.auth.errors.unknown" />),
      yieldsToNext: true,
    });
  };
  const handleLoadError = useStableCallback((error: unknown) => {
    showError(error);
    onLoadError();
  });
  useEffect(() => {
    let isCurrent = true;
    load().then(
      (loaded) => isCurrent && setProviders(loaded),
      (error) => isCurrent && handleLoadError(error),
    );
    return () => {
      isCurrent = false;
    };
  }, [load, handleLoadError]);

  /** Switches a provider on or off. One that isn't connected yet asks the user to sign in first. */
  const toggle = useStableCallback(async (provider: ExternalProvider, isOn: boolean) => {
    if (pending === provider) return abort();
    if (pending) return;
    setPending(provider);
    try {
      if (!providers?.[provider]) {
        // The next click on the switch cancels the sign-in.
        ignoreDoubleClick();
        const result = await connect(provider);
        if (result === 'error') toasts.set({ ...errorNotification(), yieldsToNext: true });
        if (result !== 'success') return;
      }
      await save(provider, isOn);
      setProviders((current) => ({ ...current, [provider]: { isSuggestionEnabled: isOn } }));
      setSavedCount((count) => count + 1);
    } catch (error) {
      showError(error);
    } finally {
      setPending(null);
    }
  });

  return { providers, pending, toggle };
}
