/*
 * Starts the onboarding tour on the current board and closes it again, while rendering nothing. An
 * effect waits through afterTyping until the user isn't typing; then start builds the steps from
 * the board's view, sections and permissions and hands them to the tour context. Escape in a step
 * sets the dismissal, which makes isBlocked true, and the effect's cleanup closes the tour. The
 * cleanup also cancels a start that is still waiting.
 */
import { useAtomValue } from 'jotai';
import { useEffect, useMemo } from 'react';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useOnboardingVisibility } from '../../../data/account/useOnboardingVisibility';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { useIsOnboardingTourDismissed } from '../../../data/settings/userSettingsKeys';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useNotificationBarVisibility } from '../../../kit/toasts/NotificationBarContext';
import { useRouterSelectBoard } from '../../../navigation/routes/navigationHooks';
import { useOnboardingTour } from '../../../widgets/onboardingTour/OnboardingTourContext';
import { getOnboardingSteps, getOnboardingStepsGptShort } from '../../../widgets/onboardingTour/tourSteps';
import { afterTyping } from './afterTyping';

interface TasksRouteBoardTourProps {
  space: SpaceRecord;
  board: BoardRecord;
}

/** Starts the tour on a board of the workspace that was created during the first steps. */
export function TasksRouteBoardTour({ space, board }: TasksRouteBoardTourProps): null {
  const [isDismissed, setIsDismissed] = useIsOnboardingTourDismissed();
  const { isOnboardingVisible } = useOnboardingVisibility();
  const hasNotificationBar = useNotificationBarVisibility();
  const { track } = useTracker();
  const openBoard = useRouterSelectBoard();
  const sections = useAtomValue(sectionSelectors.byBoardId(board.id));
  const { canUserEditBoard } = useTeamBoardPermissions(board);
  const { setIsOpen, setSteps, setCurrentStep } = useOnboardingTour();

  // The effect depends on this function, so its identity has to be stable: a new one on each
  // render would close the tour and begin the wait again.
  const start = useStableCallback(() => {
    // The controls exist only in this view, and only for those who may use them.
    const isKanban = board.webPreferredView === BoardViewType.Kanban && canUserEditBoard;
    // An editable Kanban board without sections gets both steps, one with two sections gets
    // addCard alone. In another view, or without the right to edit, both are false.
    const boardSteps = { addSection: isKanban && sections.length === 0, addCard: isKanban };
    // A truthy gpt_flow picks the short list of steps, and the value 'short' also turns on its
    // members option.
    const flow = space.metadata?.gpt_flow;
    const steps = flow
      ? getOnboardingStepsGptShort(space.id, { ...boardSteps, members: flow === 'short' }, track, (members) =>
          openBoard(board.id, { members }),
        )
      : getOnboardingSteps(space.id, boardSteps, track);
    setSteps(steps.map((step) => ({ ...step, onEscape: () => setIsDismissed(true) })));
    // If the notification bar appears while the third step is open, the cleanup closes the tour,
    // and after a new wait it opens at the first step again.
    setCurrentStep(0);
    setIsOpen(true);
  });
  const isBlocked = isDismissed || isOnboardingVisible;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the notification bar moves what the steps point at
  useEffect(() => {
    if (isBlocked) return;
    const cancel = afterTyping(start);
    return () => {
      cancel();
      setIsOpen(false);
    };
  }, [isBlocked, hasNotificationBar, start, setIsOpen]);

  return null;
}

function useTracker() {
  const analytics = useAnalytics();
  // Keeps the same object while analytics is the same. Without analytics, a call to track does
  // nothing.
  return useMemo(
    () => ({
      track: (...event: Parameters<NonNullable<typeof analytics>['track']>) => analytics?.track(...event),
    }),
    [analytics],
  );
}
