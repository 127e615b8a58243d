import { type ReactNode, useEffect, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncConnectivity } from '../../../data/store/useSyncConnectivity';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import type { WorkspaceCreationRequest } from '../../../data/workspaces/workspaceDialogs';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CreateBoardNameFirst } from '../../../widgets/boardTemplates/CreateBoardNameFirst';
import { AppSidebarWorkspaceButtonChoiceModal } from './AppSidebarWorkspaceButtonChoiceModal';
import { AppSidebarWorkspaceButtonInviteFamily } from './AppSidebarWorkspaceButtonInviteFamily';
import { CreateFamilyWorkspaceStep } from './CreateFamilyWorkspaceStep';
import { CreateWorkspaceAddMembers } from './CreateWorkspaceAddMembers';
import { CreateWorkspaceModal } from './CreateWorkspaceModal';

type Step = 'choice' | 'team' | 'addMembers' | 'firstBoard' | 'family' | 'invite';

const STEP_EVENTS: Partial<Record<Step, string>> = {
  team: 'team_intro_page_shown',
  invite: 'invite_family_members_screen_shown',
};

const FAMILY_MAX_MEMBERS = 4;

interface CreateWorkspaceWizardModalProps {
  /** The wizard is shown while there is a request. Each new request starts it from the beginning. */
  request: WorkspaceCreationRequest | null;
  onClose: () => void;
}

function createRun(request: WorkspaceCreationRequest) {
  // Every attempt of one run sends the same ID, so a retry after a lost response creates no second workspace.
  return { request, spaceId: createGlobalModelId('uuid4'), step: 'choice' as Step };
}

/** Creates a team or family workspace, invites its first members and creates its first board. */
export function CreateWorkspaceWizardModal({
  request,

  onClose,
}: CreateWorkspaceWizardModalProps) {
  const analytics = useAnalytics();
  const [run, setRun] = useState(() => request && createRun(request));
  if (request && request !== run?.request) setRun(createRun(request));
  const space = useSyncQueryModelById('space', run?.spaceId ?? null);
  const { isOnline } = useSyncConnectivity();

  const event = run && STEP_EVENTS[run.step];
  const trackedSource = run?.request.source ?? '';
  useEffect(() => {
    if (event) analytics?.track(event, { extra_str1: trackedSource });
  }, [analytics, event, trackedSource]);

  if (!run) return null;
  const { spaceId, step } = run;
  const { source, showsAdvantages = false, choiceModalHeading } = run.request;
  // A response can arrive after its run was closed and another one started.
  const goTo = (next: Step) => setRun((last) => (last?.spaceId === spaceId ? { ...last, step: next } : last));

  function renderStep(): ReactNode {
    switch (step) {
      case 'choice':
        return <AppSidebarWorkspaceButtonChoiceModal headingId={choiceModalHeading} onContinue={goTo} />;
      case 'team':
        return (
          <CreateWorkspaceModal
            workspaceId={spaceId}
            source={source}
            showsAdvantages={showsAdvantages}
            onCreated={() => goTo('addMembers')}
          />
        );
      case 'addMembers':
        return space && <CreateWorkspaceAddMembers workspace={space} onDone={() => goTo('firstBoard')} />;
      case 'firstBoard':
        return space && <CreateBoardNameFirst isFirstBoard spaceId={spaceId} onDone={onClose} />;
      case 'family':
        return (
          <CreateFamilyWorkspaceStep workspaceId={spaceId} source={source} onCreated={() => goTo('invite')} />
        );
      case 'invite':
        return (
          space && (
            <AppSidebarWorkspaceButtonInviteFamily
              workspace={space}
              maxMembers={FAMILY_MAX_MEMBERS}
              source={source}
              onDone={onClose}
            />
          )
        );
    }
  }

  // Once the workspace exists, the wizard ends only with its first board. That needs the service and the
  // workspace, so without either the user must be able to get back to the application.
  const isClosable = !space || !isOnline || step === 'team' || step === 'family';
  return (
    <BackdropCardModal frameLess isVisible={request !== null} onClose={isClosable ? onClose : undefined}>
      {renderStep()}
    </BackdropCardModal>
  );
}
