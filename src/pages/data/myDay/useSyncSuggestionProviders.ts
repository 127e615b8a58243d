import {
  fetchSyncHttpSuggestionProviders,
  fetchSyncHttpToggleProvider,
} from '../integrations/integrationRequests';
import { useServiceRequest } from '../rest/useServiceRequest';

/** Fetches and toggles the external services that provide My Day suggestions. */
export function useSyncSuggestionProviders() {
  return {
    fetchProvidersStatus: useServiceRequest(fetchSyncHttpSuggestionProviders),
    toggleProvider: useServiceRequest(fetchSyncHttpToggleProvider),
  };
}
