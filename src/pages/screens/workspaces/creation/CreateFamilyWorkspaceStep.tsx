import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuthRefreshUserDetails } from '../../../auth/useAuthRefreshUserDetails';
import { useKeptState } from '../../../data/settings/useKeptState';
import { useSyncCreateWorkspace } from '../../../data/workspaces/useSyncCreateWorkspace';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useStepRequest } from './useStepRequest';
import { WizardStep } from './WizardStep';
import { WorkspaceNameField } from './WorkspaceNameField';

interface CreateFamilyWorkspaceStepProps {
  workspaceId: string;
  source: string;
  onCreated: () => void;
}

export function CreateFamilyWorkspaceStep({
  workspaceId: id,
  source,
  onCreated,
}: CreateFamilyWorkspaceStepProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const createWorkspace = useSyncCreateWorkspace();
  const refreshUserDetails = useAuthRefreshUserDetails();
  const { isBusy, run } = useStepRequest('_.errors.unknown.error-occoured');
  const [name, setName] = useKeptState('new family workspace', '');

  const create = async () => {
    analytics?.track('family_space_creation_screen_shown', { extra_str1: source });
    const spaceName = name.trim() ? name : formatMessage('PurchaseFamilyPlan.defaultWorkspaceName');
    await createWorkspace({ id, spaceName, spaceType: WorkspaceTypeT.Family });
    analytics?.track('space_name_submitted', { extra_str1: id });
    analytics?.track('family_space_created', { extra_str1: source, extra_str2: id });
    refreshUserDetails();
    onCreated();
  };
  return (
    <WizardStep
      title={formatMessage('AppSidebarWorkspaceButtonChoiceModal.choiceTitle.family')}
      footnote={<span role="status">{isBusy && formatMessage('PurchaseFamilyPlan.spinner')}</span>}
      submitButton={
        <ConfirmDialogButton type="submit" theme="primary" size="large" loading={isBusy}>
          {formatMessage('_.buttons.continue')}
        </ConfirmDialogButton>
      }
      onSubmit={() => run(create)}
    >
      <WorkspaceNameField
        label={formatMessage('PurchaseFamilyPlan.workspacename-input-placeholder')}
        value={name}
        readOnly={isBusy}
        onChange={setName}
      />
    </WizardStep>
  );
}
