/*
 * Keeps two dialogs in step with two shared atoms, where null means closed and an object means
 * open and carries the request's details. Deep links and other components open a dialog by filling
 * its atom, and closing sets it back to null.
 */
import { useAtom } from 'jotai';
import { workspaceCreationAtom, workspaceManagementAtom } from '../../data/workspaces/workspaceDialogs';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';

const wizardModule = new LazyModule(() => import('./creation/CreateWorkspaceWizardModal'));
const managementModule = new LazyModule(() => import('./management/WorkspaceManagementModal'));

/** Shows the dialogs that create and manage workspaces, when another component or a deep link asks for them. */
export function WorkspaceDialogs() {
  const [creation, setCreation] = useAtom(workspaceCreationAtom);
  const [management, setManagement] = useAtom(workspaceManagementAtom);
  // An open request is kept: if the wizard was opened with another source, the link doesn't
  // replace it with `settings`.
  useDeepLink('createspace', () => setCreation((open) => open ?? { source: 'settings' }));
  // The empty object is enough to open the dialog, with no space or invitation preselected.
  useDeepLink('openmanagespaces', () => setManagement((open) => open ?? {}));
  const wizard = useLazyModule(wizardModule, creation !== null);
  const manager = useLazyModule(managementModule, management !== null);
  return (
    <>
      {wizard && <wizard.CreateWorkspaceWizardModal request={creation} onClose={() => setCreation(null)} />}
      {manager && (
        <manager.WorkspaceManagementModal
          isVisible={management !== null}
          activeSpaceId={management?.spaceId}
          isInviting={management?.isInviting}
          onClose={() => setManagement(null)}
        />
      )}
    </>
  );
}
