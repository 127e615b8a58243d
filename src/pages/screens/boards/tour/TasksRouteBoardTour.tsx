import { useAtomValue } from 'jotai';
import { useEffect, useMemo } from 'react';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useOnboardingVisibility } from '../../../data/account/useOnboardingVisibility';
import { cardSelectors } from '../../../data/cards/cardSelectors';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { useIsOnboardingTourDismissed } from '../../../data/settings/userSettingsKeys';
import { usePreviousValue } from '../../../kit/hooks/usePreviousValue';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useNotificationBarVisibility } from '../../../kit/toasts/NotificationBarContext';
import { useRouterSelectBoard } from '../../../navigation/routes/navigationHooks';
import { useOnboardingTour } from '../../../widgets/onboardingTour/OnboardingTourContext';
import {
  getOnboardingSteps,
  getOnboardingStepsGptShort,
} from '../../../widgets/onboardingTour/onboardingSteps';
import { getTourSelector, TOUR_SELECTORS } from '../../../widgets/onboardingTour/TOUR_SELECTORS';
import { useDismissTour } from '../../../widgets/onboardingTour/useDismissTour';

/** How often, and how many times, to look for the control that adds a card to a new section. */
const ANCHOR_CHECK = { intervalMs: 100, maxCount: 10 };

interface TasksRouteBoardTourProps {
  space: SpaceRecord;
  board: BoardRecord;
}

/** Starts the tour on a board of the workspace that was created during the first steps. */
export function TasksRouteBoardTour({ space, board }: TasksRouteBoardTourProps): null {
  const [isDismissed] = useIsOnboardingTourDismissed();
  const { isOnboardingVisible } = useOnboardingVisibility();
  const hasNotificationBar = useNotificationBarVisibility();
  const { track } = useTracker();
  const openBoard = useRouterSelectBoard();
  const sections = useAtomValue(sectionSelectors.byBoardId(board.id));
  const { setIsOpen, setSteps, setCurrentStep } = useOnboardingTour();

  const start = useStableCallback(() => {
    const isKanban = board.webPreferredView === BoardViewType.Kanban;
    const boardSteps = { addSection: isKanban && sections.length === 0, addCard: isKanban };
    const flow = space.metadata?.gpt_flow;
    setSteps(
      flow
        ? getOnboardingStepsGptShort(
            space.id,
            { ...boardSteps, members: flow === 'short' },
            track,
            (members) => openBoard(board.id, { members }),
          )
        : getOnboardingSteps(space.id, boardSteps, track),
    );
    setCurrentStep(0);
    setIsOpen(true);
  });
  const isBlocked = isDismissed || isOnboardingVisible;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the notification bar moves what the steps point at
  useEffect(() => {
    if (isBlocked) return;
    start();
    return () => setIsOpen(false);
  }, [isBlocked, hasNotificationBar, start, setIsOpen]);

  useBoardSteps(sections);
  return null;
}

function useTracker() {
  const analytics = useAnalytics();
  return useMemo(
    () => ({
      track: (...event: Parameters<NonNullable<typeof analytics>['track']>) => analytics?.track(...event),
    }),
    [analytics],
  );
}

/** Ends the steps in which the user adds the first section and the first card. */
function useBoardSteps(sections: readonly { readonly id: string }[]): void {
  const { track } = useTracker();
  const { isOpen, steps, currentStep, setCurrentStep } = useOnboardingTour();
  const dismiss = useDismissTour();
  const cardsBySection = useAtomValue(cardSelectors.bySection);
  const cards = sections.flatMap(({ id }) => cardsBySection.allMap.get(id) ?? []);
  const selector = isOpen ? steps[currentStep]?.selector : undefined;

  const lastSections = usePreviousValue(sections, sections);
  const newSection = sections.find(({ id }) => !lastSections.some((last) => last.id === id));
  const handleSection = useStableCallback((id: string) => {
    if (selector !== getTourSelector(TOUR_SELECTORS.BoardSection)) return;
    track('ob_walkthrough_add_section_added', { extra_str1: id });
    let count = 0;
    const timer = setInterval(() => {
      const isShown = document.querySelector(getTourSelector(TOUR_SELECTORS.BoardQuickAdd)) !== null;
      if (isShown) setCurrentStep(currentStep + 1);
      if (isShown || ++count === ANCHOR_CHECK.maxCount) clearInterval(timer);
    }, ANCHOR_CHECK.intervalMs);
  });
  useEffect(() => {
    if (newSection) handleSection(newSection.id);
  }, [newSection, handleSection]);

  const lastCards = usePreviousValue(cards, cards);
  const newCard = cards.find(({ id }) => !lastCards.some((last) => last.id === id));
  const handleCard = useStableCallback((id: string) => {
    if (selector !== getTourSelector(TOUR_SELECTORS.BoardQuickAdd)) return;
    track('ob_walkthrough_card_added', { extra_str1: id });
    dismiss();
  });
  useEffect(() => {
    if (newCard) handleCard(newCard.id);
  }, [newCard, handleCard]);
}
