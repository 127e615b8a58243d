import { useContext, useEffect } from 'react';
import { ServiceOriginsContext } from '../../kit/hooks/ServiceOriginsContext';
import { ScreensContext } from '../ScreensContext';
import { usePushDeepLink } from './usePushDeepLink';

/** Mounts the deep-link handlers of all screens. */
export function AppDeepLinks() {
  useCardLinks();
  return useContext(ScreensContext).map(({ name, DeepLinks }) => DeepLinks && <DeepLinks key={name} />);
}

/** Opens the copied link of a card in this window, wherever a text contains it. Only the web app could open it outside. */
function useCardLinks(): void {
  const { web } = useContext(ServiceOriginsContext);
  const pushDeepLink = usePushDeepLink();
  useEffect(() => {
    const openCard = (event: MouseEvent) => {
      const { href = '' } = (event.target as Element).closest('a') ?? {};
      if (!href.startsWith(`${web}/ul?`)) return;
      const parameters = new Map(new URL(href).searchParams);
      // Anybody can write a link into a comment, and other actions do more than show something.
      if (parameters.get('action') !== 'opencard') return;
      event.preventDefault();
      pushDeepLink(parameters);
    };
    // In the capturing phase, because links keep their click from the row around them.
    window.addEventListener('click', openCard, { capture: true });
    return () => window.removeEventListener('click', openCard, { capture: true });
  }, [web, pushDeepLink]);
}
