import { atom } from 'jotai';

/** The workspace that was set up for the user in this session, who is then not shown any educational video. */
export const onboardingGPTState = atom<{ readonly unfinishedWorkspaceId: string | null }>({
  unfinishedWorkspaceId: null,
});
