import { useEffect } from 'react';
import type { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { useDefaultViewLastViewed } from '../../data/settings/userSettingsKeys';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

type ViewName = UserSettingsRecord['defaultViewLastViewed'];

/** Records the view as the last one opened, for users whose start view is "last viewed". */
export function useLastViewed(name: ViewName): void {
  const [stored, store] = useDefaultViewLastViewed();
  // Writes only on mount. Otherwise two devices showing different views would overwrite each other forever.
  const record = useStableCallback((opened: ViewName) => {
    if (stored !== opened) store(opened);
  });
  useEffect(() => record(name), [name, record]);
}
