import { useEffect, useState } from 'react';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStartObjects } from '../start/StartObjectsContext';

const layoutModule = new LazyModule(() => import('./AppHeaderUpdatePromptLayout'));

/** Offers a downloaded update in the notification bar. A dismissed bar returns with the next update check. */
export function AppHeaderUpdatePrompt() {
  const { appUpdater } = useStartObjects();
  const [isOffered, setIsOffered] = useState(false);
  const loaded = useLazyModule(layoutModule, false, isOffered);

  useEffect(() => {
    const offer = () => setIsOffered(appUpdater.shouldUpdate);
    offer();
    return appUpdater.onShouldUpdate(offer);
  }, [appUpdater]);

  if (!isOffered || !loaded) return null;
  return (
    <loaded.AppHeaderUpdatePromptLayout
      onUpdateClick={appUpdater.update}
      onCloseClick={() => setIsOffered(false)}
    />
  );
}
