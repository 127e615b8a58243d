import type { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { AuthToken } from '../rest/makeRequest';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpToggleAiFeatures, fetchSyncHttpToggleCheckboxVisibility } from './workspaceRequests';
import { updateWorkspace } from './workspaceUpdates';

function toggleAiFeatures(authToken: AuthToken, spaceId: string, aiFeaturesEnabled: boolean) {
  return fetchSyncHttpToggleAiFeatures({ authToken, values: { spaceId, aiFeaturesEnabled } });
}

/** The new value reaches the store with the next sync. */
export function useSyncToggleAiFeatures() {
  return useServiceRequest(toggleAiFeatures);
}

async function setCheckboxVisibility(
  { authToken, read, update }: ServiceAccess,
  spaceId: string,
  showCheckboxConfig: ShowCardCheckboxMode,
) {
  const write = (value: ShowCardCheckboxMode | undefined) => {
    const { space, clientSyncCounter } = read();
    const model = space.get(spaceId);
    if (!model || value === undefined) return;
    update({ space: [updateWorkspace({ model, key: 'showCheckboxForCards', value, clientSyncCounter })] });
  };
  const before = read().space.get(spaceId)?.showCheckboxForCards;
  write(showCheckboxConfig);
  try {
    await fetchSyncHttpToggleCheckboxVisibility({ authToken, values: { spaceId, showCheckboxConfig } });
  } catch (error) {
    // The service ignores this field in a sync, so the new mode would never take effect.
    write(before);
    throw error;
  }
}

/** The new mode is written to the store at once, and undone if the request fails. */
export function useSyncSetCheckboxVisibility() {
  return useServiceOperation(setCheckboxVisibility);
}
