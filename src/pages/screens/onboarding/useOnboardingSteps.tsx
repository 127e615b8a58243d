import { type ReactNode, useState } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncUpdateSpaces } from '../../data/workspaces/useSyncUpdateSpaces';
import { NameWorkspaceTab } from './NameWorkspaceTab';
import { OnboardingAddTasksTab } from './OnboardingAddTasksTab';
import { OnboardingAddTeammatesTab } from './OnboardingAddTeammatesTab';
import { OnboardingMarketingTab } from './OnboardingMarketingTab';
import { type FramedTab, type MarketingTab, ONBOARDING_STEPS } from './onboardingFlow';
import type { useFirstTasks } from './useFirstTasks';
import { useInvitations } from './useInvitations';
import { useSingleRequest } from './useSingleRequest';

/** What a step shows between the header and the footer, and what the buttons in the footer do. */
interface StepContent {
  readonly content: ReactNode;
  readonly canContinue: boolean;
  readonly onContinue: () => void;
  /** The skip button is shown only if this is set. */
  readonly onSkip?: () => void;
  /** Set for steps without a field. */
  readonly isContinueFocused?: boolean;
  readonly isLoading?: boolean;
  /** Shows in green that the invitations were sent. */
  readonly isSent?: boolean;
}

interface OnboardingStepsOptions {
  readonly tab: string | undefined;
  readonly userName: string;
  readonly firstTasks: ReturnType<typeof useFirstTasks>;
  readonly workspaceId: string | null;
  readonly createWorkspace: (name: string) => Promise<string>;
  readonly onWorkspaceCreated: (id: string) => void;
  /** Shows the next step. */
  readonly goOn: () => void;
  /** Ends the first steps. */
  readonly complete: () => void;
}

/** The steps that share the header and the footer. `ONBOARDING_STEPS` says what is fixed about each of them. */
export function useOnboardingSteps({
  tab,
  userName,
  firstTasks,
  workspaceId,
  createWorkspace,
  onWorkspaceCreated,
  goOn,
  complete,
}: OnboardingStepsOptions): Record<FramedTab, StepContent> {
  const analytics = useAnalytics();
  const updateSpaces = useSyncUpdateSpaces();
  const creation = useSingleRequest();
  const [workspaceName, setWorkspaceName] = useState('');
  const invitations = useInvitations(workspaceId, () => {
    // The user may have skipped the step while "Sent!" was shown.
    if (tab === 'InviteTeammates') goOn();
  });

  const addTasks = () => {
    if (firstTasks.addTypedTasks()) complete();
  };

  const name = workspaceName.trim();
  const nameWorkspace = () =>
    void creation.run(async () => {
      if (!name) return;
      const id = await createWorkspace(name);
      // If an earlier response was lost, the workspace exists already and may have the name entered then.
      updateSpaces([{ id, key: 'name', value: name }]);
      for (const event of ['ob_space_name_submitted', 'space_name_submitted']) {
        analytics?.track(event, { extra_str1: id });
      }
      onWorkspaceCreated(id);
      goOn();
    });

  const explain = (type: MarketingTab): StepContent => ({
    content: <OnboardingMarketingTab key={type} type={type} />,
    canContinue: true,
    isContinueFocused: true,
    onContinue() {
      analytics?.track(ONBOARDING_STEPS[type].continueEvent);
      goOn();
    },
  });

  return {
    AddTasks: {
      content: (
        <OnboardingAddTasksTab
          name={userName}
          taskNames={firstTasks.taskNames}
          onChange={firstTasks.setTaskNames}
          onSubmit={addTasks}
        />
      ),
      canContinue: firstTasks.taskNames.some((taskName) => taskName.trim()),
      onContinue: addTasks,
      onSkip() {
        analytics?.track('ob_myday_fue_skipped');
        complete();
      },
    },
    NameYourWorkspace: {
      content: (
        <NameWorkspaceTab
          name={workspaceName}
          isBusy={creation.isRunning}
          error={creation.error}
          onChange={setWorkspaceName}
          onSubmit={nameWorkspace}
        />
      ),
      canContinue: name !== '',
      isLoading: creation.isRunning,
      onContinue: nameWorkspace,
    },
    MarketingWorkspace: explain('MarketingWorkspace'),
    MarketingTemplates: explain('MarketingTemplates'),
    MarketingDragAndDrop: explain('MarketingDragAndDrop'),
    MarketingPeopleView: explain('MarketingPeopleView'),
    InviteTeammates: {
      content: workspaceId && (
        <OnboardingAddTeammatesTab
          workspaceId={workspaceId}
          values={invitations.emails}
          onChange={invitations.setEmails}
          onTextFieldChange={invitations.setText}
          errorMessage={invitations.errorMessage}
        />
      ),
      canContinue: invitations.canSend,
      isLoading: invitations.isSending,
      isSent: invitations.isSent,
      onContinue: invitations.send,
      onSkip() {
        analytics?.track('ob_space_member_invites_skipped');
        goOn();
      },
    },
  };
}
