import { fetchSyncHttpSuggestionProviders, fetchSyncHttpToggleProvider } from '../rest/integrationRequests';
import { useServiceRequest } from './useServiceRequest';

/** Which outside services suggest what to put into My Day. */
export function useSyncSuggestionProviders() {
  return {
    fetchProvidersStatus: useServiceRequest(fetchSyncHttpSuggestionProviders),
    toggleProvider: useServiceRequest(fetchSyncHttpToggleProvider),
  };
}
