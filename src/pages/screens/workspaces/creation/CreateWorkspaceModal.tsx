import { Check } from 'lucide-react';
import { useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuthRefreshUserDetails } from '../../../auth/useAuthRefreshUserDetails';
import { useKeptState } from '../../../data/settings/useKeptState';
import { useSyncCreateWorkspace } from '../../../data/workspaces/useSyncCreateWorkspace';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { TeamIllustration } from '../../../kit/placeholders/TeamIllustration';
import { useStepRequest } from './useStepRequest';
import { WizardStep } from './WizardStep';
import { WorkspaceNameField } from './WorkspaceNameField';
import './CreateWorkspaceModal.css';

const ADVANTAGES = [0, 1, 2, 3, 4] as const;

interface CreateWorkspaceModalProps {
  workspaceId: string;
  source: string;
  showsAdvantages: boolean;
  onCreated: () => void;
}

/** Names a team's workspace and creates it. */
export function CreateWorkspaceModal({
  workspaceId: id,
  source,
  showsAdvantages,
  onCreated,
}: CreateWorkspaceModalProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const createWorkspace = useSyncCreateWorkspace();
  const refreshUserDetails = useAuthRefreshUserDetails();
  const { isBusy, run } = useStepRequest('CreateWorkspaceModal.error-create');
  const [name, setName] = useKeptState('new workspace', '');
  const spaceName = name.trim();
  useEffect(() => {
    analytics?.track('space_name_screen_showed');
  }, [analytics]);

  const create = async () => {
    await createWorkspace({ id, spaceName });
    analytics?.track('space_created', { extra_str1: source, extra_str2: id });
    analytics?.track('space_name_submitted', { extra_str1: id });
    analytics?.track('space_created', { extra_str1: 'onboarding', extra_str2: id });
    refreshUserDetails();
    onCreated();
  };
  return (
    <WizardStep
      intro={showsAdvantages && <Advantages />}
      title={formatMessage('CreateWorkspaceModal.whats-your-company-name')}
      submitButton={
        <ConfirmDialogButton
          type="submit"
          theme="primary"
          size="large"
          disabled={!spaceName}
          loading={isBusy}
        >
          {formatMessage('_.buttons.create')}
        </ConfirmDialogButton>
      }
      onSubmit={() => spaceName && run(create)}
    >
      <WorkspaceNameField
        label={formatMessage('CreateWorkspaceModal.workspacename-input-placeholder')}
        value={name}
        readOnly={isBusy}
        onChange={setName}
      />
    </WizardStep>
  );
}

function Advantages() {
  return (
    <div className="CreateWorkspaceModal__advantages">
      <TeamIllustration />
      <ul>
        {ADVANTAGES.map((index) => (
          <li key={index}>
            <Check className="u-small-icon" aria-hidden />
            <FormattedMessage id={`CreateWorkspaceModal.advantages.${index}`} />
          </li>
        ))}
      </ul>
    </div>
  );
}
