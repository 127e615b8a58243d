import { useEffect } from 'react';
import type { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { useDefaultViewLastViewed } from '../../data/settings/userSettingsKeys';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

type ViewName = UserSettingsRecord['defaultViewLastViewed'];

/** Notes that the view was opened, for users who start where they left off. */
export function useLastViewed(name: ViewName): void {
  const [stored, store] = useDefaultViewLastViewed();
  // Only on opening: two devices that show different views would overwrite each other without end.
  const note = useStableCallback((opened: ViewName) => {
    if (stored !== opened) store(opened);
  });
  useEffect(() => note(name), [name, note]);
}
