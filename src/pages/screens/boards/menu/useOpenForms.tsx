import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useUserId } from '../../../auth/useUserId';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { useIsFormsWelcomeScreenDismissed } from '../../../data/settings/userSettingsKeys';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import type { BoardDialog } from './BoardDialogs';

/** Returns a function that opens the board's forms, or explains in a toast why the user can't have any. */
export function useOpenForms(board: BoardRecord, openDialog: (dialog: BoardDialog) => void): () => void {
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const userId = useUserId();
  const { canManageForms } = useTeamBoardPermissions(board);
  const hasSections = useSyncSectionsByBoard(board.id).length > 0;
  const [isWelcomeDismissed] = useIsFormsWelcomeScreenDismissed();
  return () => {
    const problem = !canManageForms ? 'no_permissions' : !hasSections ? 'no_sections' : '';
    analytics?.track('forms_tapped', {
      extra_str1: board.id,
      extra_str2: userId,
      extra_str3: problem,
    });
    if (problem === 'no_permissions') {
      toasts.set(briefErrorNotification(<FormattedMessage id="_.errors.only-admins-can-edit-forms" />));
    } else if (problem === 'no_sections') {
      const text = <FormattedMessage id="BoardFormEditor.errors.noSections" />;
      toasts.set(briefNotification('ACTION', text));
    } else {
      openDialog(isWelcomeDismissed ? 'forms' : 'formsWelcome');
    }
  };
}
