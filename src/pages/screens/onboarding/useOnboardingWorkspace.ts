import { deriveId } from '../../../base/deriveId';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCreateWorkspace } from '../../data/workspaces/useSyncCreateWorkspace';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';

/** The workspace that is created during the user's first steps. */
export function useOnboardingWorkspace(userId: string) {
  const analytics = useAnalytics();
  const createWorkspace = useSyncCreateWorkspace();
  const spaces = useSyncSpaces();
  // The mark is synced to all members, so it names the one whose first steps these are. The workspace exists
  // already if Velmo was closed before the response arrived.
  const unfinished = [...spaces.values()].find(({ metadata }) => metadata?.onboarding === userId);
  return {
    unfinished,
    async create(name: string, metadata: object = {}): Promise<string> {
      const { id } = await createWorkspace({
        // A retry after a lost response or a restart sends the same ID, so that it creates nothing twice.
        id: deriveId('onboardingWorkspace', userId),
        spaceName: name,
        metadata: { onboarding: userId, ...metadata },
      });
      analytics?.track('space_created', { extra_str1: 'onboarding', extra_str2: id });
      return id;
    },
  };
}
