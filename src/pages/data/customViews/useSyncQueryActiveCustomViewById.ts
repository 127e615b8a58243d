import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';

/** Returns undefined if the view is deleted or the user has left its workspace. */
export function useSyncQueryActiveCustomViewById(id: string | null): CustomViewRecord | undefined {
  const view = useSyncQueryModelById('userCustomView', id);
  const spaces = useSyncSpaces();
  return view?.status === CustomViewStatus.ACTIVE && spaces.has(view.spaceId) ? view : undefined;
}
