import { useOpenWorkspaceCreation } from '../../../data/workspaces/workspaceDialogs';

/** Returns a function that offers to create a workspace, since a list can only be shared as a board. */
export function useShareList(): () => void {
  const openWorkspaceCreation = useOpenWorkspaceCreation();
  return () =>
    openWorkspaceCreation({
      source: 'share_list',
      choiceModalHeading: 'AppSidebarWorkspaceButtonChoiceModal.heading-2',
    });
}
