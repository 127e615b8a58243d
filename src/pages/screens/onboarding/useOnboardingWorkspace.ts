import { useSetAtom } from 'jotai';
import { deriveId } from '../../../base/deriveId';
import { useI18n } from '../../../i18n/useI18n';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { onboardingGPTState } from '../../data/account/onboardingGPTState';
import { useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { useSyncQueryAll } from '../../data/store/useSyncQueryAll';
import { useSyncCreateWorkspace } from '../../data/workspaces/useSyncCreateWorkspace';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';

const FIRST_BOARD_TEMPLATE = 'data/board_team_management.json';

/** The workspace that is created during the user's first steps, and its first board. */
export function useOnboardingWorkspace(userId: string) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const createWorkspace = useSyncCreateWorkspace();
  const createBoard = useSyncCreateBoard();
  const setGPTState = useSetAtom(onboardingGPTState);
  const boards = useSyncQueryAll('board');
  const spaces = useSyncSpaces();
  // The mark is synced to all members, so it names the one whose first steps these are. The workspace exists
  // already if Velmo was closed before the response arrived.
  const unfinished = [...spaces.values()].find(({ metadata }) => metadata?.onboarding === userId);

  const findFirstBoard = (workspaceId: string): BoardRecord | undefined =>
    [...boards.values()].find(({ spaceId }) => spaceId === workspaceId);

  async function create(name: string, metadata: object = {}): Promise<string> {
    const { id } = await createWorkspace({
      // A retry after a lost response or a restart sends the same ID, so that it creates nothing twice.
      id: deriveId('onboardingWorkspace', userId),
      spaceName: name,
      metadata: { onboarding: userId, ...metadata },
    });
    analytics?.track('space_created', { extra_str1: 'onboarding', extra_str2: id });
    return id;
  }

  // Workspaces to which the user was invited. One with a board is the better place to start.
  const joined = [...spaces.values()].filter((space) => space !== unfinished);

  return {
    unfinished,
    joined: joined.find(({ id }) => findFirstBoard(id)) ?? joined[0],
    create,
    /** Returns the ID of a workspace for a user who isn't asked for its name. */
    async prepare(flow: 'short' | 'ai'): Promise<string> {
      const id =
        unfinished?.id ??
        (await create(formatMessage('Onboarding.defaultWorkspaceName'), { gpt_flow: flow }));
      setGPTState({ unfinishedWorkspaceId: id });
      return id;
    },
    /** Creates the first board without asking for its template. */
    createFirstBoard: (workspaceId: string) =>
      createBoard({
        spaceRecord: { id: workspaceId },
        // As for the workspace, a second attempt must not create a second board.
        id: deriveId('onboardingBoard', workspaceId),
        name: formatMessage('Onboarding.myNewBoard'),
        members: new Map(),
        templateDataKey: FIRST_BOARD_TEMPLATE,
        excludeCardsFromTemplateData: true,
      }),
    /** Also finds the first board if Velmo was closed before the response that contained it arrived. */
    findFirstBoard,
  };
}
