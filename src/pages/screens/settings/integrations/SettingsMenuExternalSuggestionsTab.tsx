/*
 * Shows a switch for each external provider and turns its suggestions on or off through the
 * suggestion hook. Most changes go straight to that hook, but turning on monday.com without a
 * known account first pushes the tab that explains it. That tab raises a flag in the shared
 * monday.com context, and the effect here picks the flag up and connects once the providers have
 * loaded.
 */
import { useEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { EXTERNAL_PROVIDERS, type ExternalProvider } from '../../../../model/config/EXTERNAL_PROVIDERS';
import { useSuggestionProviders } from '../../../data/integrations/useSuggestionProviders';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Switch } from '../../../kit/toggles/Switch';
import { IntegrationIcon } from '../../../widgets/integrations/IntegrationIcon';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useMondayToggle } from './MondayToggleContext';

/** How long the error stays before the tab closes, in milliseconds. */
const TIMEOUT = 1000;

/** Selects the third-party task services that My Day takes suggestions from. */
export function SettingsMenuExternalSuggestionsTab() {
  const { formatMessage } = useI18n();
  const { pushTab, goBack } = useSettingsMenu();
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Without this cleanup, a timer still running when the tab unmounts would call goBack from
  // whatever tab is then shown.
  useEffect(() => () => clearTimeout(closing.current), []);
  const { providers, pending, toggle } = useSuggestionProviders(() => {
    closing.current = setTimeout(goBack, TIMEOUT);
  });
  const { togglePending, initToggle } = useMondayToggle();
  // The flag is lowered before connecting, so the effect below can't start a second connection for
  // the same request. The stable callback keeps that effect from running again on every render.
  const connectMonday = useStableCallback(() => {
    initToggle();
    void toggle('monday', true);
  });
  const isReady = providers !== null;
  // The flag can be up before the providers are loaded, so the effect waits for both.
  useEffect(() => {
    if (isReady && togglePending) connectMonday();
  }, [isReady, togglePending, connectMonday]);

  // Turning monday.com off, or changing it while it is pending, takes the direct path like the
  // other providers.
  const change = (provider: ExternalProvider, isOn: boolean) => {
    // An account there needs the application first, which the next tab explains.
    if (provider === 'monday' && !providers?.monday && pending !== 'monday') {
      pushTab('EXTERNAL_SUGGESTIONS_MONDAY');
    } else void toggle(provider, isOn);
  };
  return (
    <CardMenuSectionItemGroup>
      {EXTERNAL_PROVIDERS.map((provider) => {
        const name = formatMessage(`_.external.${provider}`);
        // While a change is pending, the switch shows the opposite of the stored value: stored off
        // gives true !== false, so on, and stored on gives true !== true, so off. A provider
        // without a record counts as off.
        const isPending = pending === provider;
        return (
          <CardMenuSectionItem
            key={provider}
            isLabel={isReady}
            icon={<IntegrationIcon name={provider} />}
            accessory={
              <>
                {(isPending || !providers) && <LoadingSpinnerIcon />}
                {providers && (
                  <Switch
                    label={name}
                    checked={isPending !== (providers[provider]?.isSuggestionEnabled ?? false)}
                    onChange={(isOn) => change(provider, isOn)}
                  />
                )}
              </>
            }
          >
            {name}
          </CardMenuSectionItem>
        );
      })}
    </CardMenuSectionItemGroup>
  );
}
