import { useEffect, useState } from 'react';
import type { SaveStatusMessage } from '../../../model/ipc/SaveStatusMessage';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStartObjects } from '../start/StartObjectsContext';

const layoutModule = new LazyModule(() => import('./AppSaveFailureLayout'));

/** While changes can't be saved on this computer, says so, and asks before Velmo quits. */
export function AppSaveFailure() {
  const { saveStatus } = useStartObjects();
  const [status, setStatus] = useState<SaveStatusMessage | undefined>();
  useEffect(() => {
    const release = saveStatus.onChange(setStatus);
    // A change that has arrived meanwhile is newer.
    void saveStatus.read().then((first) => setStatus((current) => current ?? first));
    return release;
  }, [saveStatus]);

  const loaded = useLazyModule(layoutModule, false, status?.isFailing);
  if (!status || !loaded) return null;
  return <loaded.AppSaveFailureLayout {...status} onAnswer={saveStatus.answer} />;
}
