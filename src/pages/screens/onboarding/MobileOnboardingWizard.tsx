/*
 * Shows the template browser in a modal, greets the user, and opens the new board before closing
 * itself. The workspace's id is the browser's key, so another workspace starts with fresh state
 * instead of the previous one's selection.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { BrowseTemplatesModalContent } from '../../widgets/boardTemplates/BrowseTemplatesModalContent';
import { FirstBoardTemplates } from './FirstBoardTemplates';

/**
 * Shared by all renders, so that the prop keeps its identity. It must not be changed, because
 * every wizard would see the entry.
 */
const NO_MEMBERS = new Map();

interface MobileOnboardingWizardProps {
  isVisible: boolean;
  workspace: SpaceRecord;
  /** Lists the templates for this kind of team first. */
  teamType: string | undefined;
  onClose: () => void;
}

/** Creates the first board of a workspace whose setup was started on a phone. */
export function MobileOnboardingWizard({
  isVisible,
  workspace,
  teamType,
  onClose,
}: MobileOnboardingWizardProps) {
  // The email stands in for a name that is missing or empty.
  const user = useAuthUserDetailsSelector(['name', 'email']);
  const openBoard = useRouterSelectBoard();
  return (
    <BackdropCardModal frameLess isVisible={isVisible} onClose={onClose}>
      <BrowseTemplatesModalContent slimPadding>
        <FirstBoardTemplates
          key={workspace.id}
          spaceRecord={workspace}
          boardMembers={NO_MEMBERS}
          title={
            <span data-private="lipsum">
              <FormattedMessage
                id="MobileOnboardingWizard.browseTemplates.title"
                values={{ userName: user?.name || user?.email }}
              />
            </span>
          }
          subtitle={getSubtitle}
          analyticsSource="ob_qr"
          teamType={teamType}
          onBoardCreated={(_space, board) => {
            openBoard(board.id);
            onClose();
          }}
        />
      </BrowseTemplatesModalContent>
    </BackdropCardModal>
  );
}

/**
 * Passed as a function because the number of templates is known only to the browser, once they
 * have loaded.
 */
function getSubtitle({ selectedTemplatesCount }: { selectedTemplatesCount: number }) {
  // Without templates there is nothing to announce, so the subtitle is left out rather than saying
  // 0. A count of 1 has a message of its own, and 2 gives "Here are 2 templates to help you get
  // started:".
  if (selectedTemplatesCount === 0) return null;
  if (selectedTemplatesCount === 1) {
    return <FormattedMessage id="MobileOnboardingWizard.browseTemplates.subtitle.singular" />;
  }
  return (
    <FormattedMessage
      id="MobileOnboardingWizard.browseTemplates.subtitle.plural"
      values={{ selectedTemplatesCount }}
    />
  );
}
