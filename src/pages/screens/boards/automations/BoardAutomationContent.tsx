/*
 * Switches between the welcome screen, the list and the editor of a board's automations. The
 * screen is local state, chosen once from the loaded automations and changed by callbacks given to
 * the children. Deletions are remembered as a set of ids next to the unchanged automations prop,
 * and the list and the editor both add to it. Once that set covers all automations, the welcome
 * screen takes the place of the list.
 */
import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { captureException } from '../../../../model/utils/captureException';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { BoardAutomation } from '../../../data/automations/BoardAutomation';
import { useSyncDeleteAutomation } from '../../../data/automations/useSyncDeleteAutomation';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useIsBoardAutomationsWelcomeScreenDismissed } from '../../../data/settings/userSettingsKeys';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { DetailsView } from './editor/DetailsView';
import { AutomationList } from './list/AutomationList';
import { WelcomeScreen } from './WelcomeScreen';

/**
 * In the editor, null stands for an automation that does not exist yet.
 */
type Screen =
  | { readonly name: 'welcome' | 'list' }
  | { readonly name: 'view'; readonly automation: BoardAutomation | null };

interface BoardAutomationContentProps {
  board: BoardRecord;
  automations: readonly BoardAutomation[];
  /** Loads the list again. */
  onReset: () => void;
}

/** The welcome screen, the list or the editor. */
export function BoardAutomationContent({ board, automations, onReset }: BoardAutomationContentProps) {
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const deleteAutomation = useSyncDeleteAutomation();
  const { canManageAutomations } = useTeamBoardPermissions(board);
  const [isWelcomeDismissed, setIsWelcomeDismissed] = useIsBoardAutomationsWelcomeScreenDismissed();
  // Kept apart from the prop, so a deleted automation can disappear without loading the list
  // again.
  const [deletedIds, setDeletedIds] = useState<ReadonlySet<string>>(new Set());
  // The function runs on the first render only; later changes of the prop do not switch the
  // screen. With no automations, a manager who has dismissed the welcome screen starts in an empty
  // editor, and anybody else on the welcome screen.
  const [screen, setScreen] = useState<Screen>(() => {
    if (automations.length > 0) return { name: 'list' };
    const isReady = canManageAutomations && isWelcomeDismissed;
    return isReady ? { name: 'view', automation: null } : { name: 'welcome' };
  });
  // Also true for an empty array, as every() has nothing to refute it. With automations a and b,
  // it becomes true once both ids are in the set.
  const isEmpty = automations.every(({ id }) => deletedIds.has(id));

  // biome-ignore lint/correctness/useExhaustiveDependencies: counted once for each opening
  useEffect(() => {
    analytics?.track('automation_screen_shown', {
      extra_str1: board.id,
      extra_str2: canManageAutomations ? 'admin' : 'member',
    });
  }, []);

  const openEditor = (automation: BoardAutomation | null) => {
    // An example or a menu of the editor may appear under the pointer.
    ignoreDoubleClick();
    setScreen({ name: 'view', automation });
  };
  // Without the permission, the welcome screen stays open and is not marked as dismissed; a toast
  // tells why.
  const startFirst = () => {
    if (canManageAutomations) {
      setIsWelcomeDismissed(true);
      openEditor(null);
    } else {
      const text = <FormattedMessage id="_.boardAutomations.teaser.no-permission" />;
      toasts.set(briefNotification('DEFAULT', text));
    }
  };
  // Copies the set, because React ignores an update that returns the same object. The updater form
  // keeps both ids when two deletions finish close together.
  const markDeleted = (automationId: string) => setDeletedIds((ids) => new Set(ids).add(automationId));
  const remove = async (automationId: string) => {
    try {
      await deleteAutomation(automationId);
    } catch (error) {
      // Reported and shown here, then thrown again so that the caller's promise rejects and it can
      // tell a failure from a success. The id is not marked, so the automation stays in the list.
      captureException(error);
      toasts.set(errorNotification(<RequestErrorMessage error={error} />));
      throw error;
    }
    markDeleted(automationId);
  };

  // Checked before isEmpty, so the editor stays open even when no automations are left. It then
  // gets no onBack, as there is no list to go back to.
  if (screen.name === 'view') {
    const { automation } = screen;
    return (
      <DetailsView
        board={board}
        automation={automation}
        isEditable={canManageAutomations}
        onBack={isEmpty ? undefined : () => setScreen({ name: 'list' })}
        onBackToList={() => {
          // The prop does not contain what the editor has just changed, hence the list is
          // requested again on this way back, unlike with onBack.
          onReset();
          setScreen({ name: 'list' });
        }}
        onDeleted={() => automation && markDeleted(automation.id)}
      />
    );
  }
  if (screen.name === 'welcome' || isEmpty) return <WelcomeScreen onContinue={startFirst} />;
  return (
    <AutomationList
      board={board}
      automations={automations}
      deletedIds={deletedIds}
      canManageAutomations={canManageAutomations}
      onCreate={() => openEditor(null)}
      onSelect={openEditor}
      onDelete={remove}
    />
  );
}
