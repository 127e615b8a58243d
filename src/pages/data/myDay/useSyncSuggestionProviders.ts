import {
  fetchSyncHttpSuggestionProviders,
  fetchSyncHttpToggleProvider,
} from '../integrations/integrationRequests';
import { useServiceRequest } from '../rest/useServiceRequest';

/** Which outside services suggest what to put into My Day. */
export function useSyncSuggestionProviders() {
  return {
    fetchProvidersStatus: useServiceRequest(fetchSyncHttpSuggestionProviders),
    toggleProvider: useServiceRequest(fetchSyncHttpToggleProvider),
  };
}
