import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import type { AnalyticsTracker } from '../../analytics/AnalyticsProvider';
import type { TourStep } from './OnboardingTourContext';
import { getTourSelector, TOUR_SELECTORS, type TourAnchor } from './TOUR_SELECTORS';
import { ActionButton } from './TourActionButton';

interface BoardSteps {
  /** Whether the board has no section yet. */
  readonly addSection: boolean;
  readonly addCard: boolean;
}

type Track = AnalyticsTracker['track'];

const MEMBERS_PANEL = '.ToolbarPopover';
/** How long the members panel takes to open, in milliseconds. */
const MEMBERS_PANEL_DELAY_MS = 350;

function createViewSteps(
  workspaceId: string,
  track: Track,
  texts: readonly [MessageId, MessageId, MessageId],
  leaveLast = (next: () => void) => next(),
): TourStep[] {
  const steps: readonly [TourAnchor, string][] = [
    [TOUR_SELECTORS.Sidebar, 'views'],
    [TOUR_SELECTORS.SidebarLists, 'lists'],
    [TOUR_SELECTORS.SidebarWorkspace, 'workspace'],
  ];
  return steps.map(([anchor, name], index) => ({
    selector: getTourSelector(anchor),
    action: () => track(`ob_walkthrough_${name}_shown`, { extra_str1: workspaceId }),
    content: (
      <>
        <FormattedMessage id={texts[index] as MessageId} tagName="p" />
        <ActionButton
          onClick={(next) => {
            track(`ob_walkthrough_${name}_continue_tapped`, { extra_str1: workspaceId });
            if (index === steps.length - 1) leaveLast(next);
            else next();
          }}
        />
      </>
    ),
  }));
}

function createBoardSteps(
  workspaceId: string,
  { addSection, addCard }: BoardSteps,
  track: Track,
): TourStep[] {
  const extras = { extra_str1: workspaceId };
  const section: TourStep = {
    selector: getTourSelector(TOUR_SELECTORS.BoardSection),
    stepInteraction: true,
    action: (target) => {
      track('ob_walkthrough_add_section_shown', extras);
      // The field closed when the tour took the focus from it.
      if (!target.querySelector('input')) target.querySelector('button')?.click();
    },
    content: <FormattedMessage id="OnboardingTour.steps.4" tagName="p" />,
  };
  const card: TourStep = {
    selector: getTourSelector(TOUR_SELECTORS.BoardQuickAdd),
    stepInteraction: true,
    action: (target) => {
      track('ob_walkthrough_add_card_shown', extras);
      target.querySelector('button')?.click();
    },
    content: <FormattedMessage id="OnboardingTour.steps.5" tagName="p" />,
  };
  return [...(addSection ? [section] : []), ...(addCard ? [card] : [])];
}

/** Explains the sidebar, and then how to start on an empty board. */
export function getOnboardingSteps(workspaceId: string, boardSteps: BoardSteps, track: Track): TourStep[] {
  const texts = ['OnboardingTour.steps.1', 'OnboardingTour.steps.2', 'OnboardingTour.steps.3'] as const;
  return [...createViewSteps(workspaceId, track, texts), ...createBoardSteps(workspaceId, boardSteps, track)];
}

/** The steps for a workspace that was set up without questions. They also open the board's members panel. */
export function getOnboardingStepsGptShort(
  workspaceId: string,
  { members, ...boardSteps }: BoardSteps & { readonly members: boolean },
  track: Track,
  setMembersOpen: (isOpen: boolean) => void,
): TourStep[] {
  const texts = [
    'OnboardingTour.gpt-short.1',
    'OnboardingTour.gpt-short.2',
    'OnboardingTour.gpt-short.3',
  ] as const;
  const openMembers = (next: () => void) => {
    setMembersOpen(true);
    setTimeout(next, MEMBERS_PANEL_DELAY_MS);
  };
  const membersStep: TourStep = {
    selector: MEMBERS_PANEL,
    stepInteraction: true,
    action: (target) => target.querySelector<HTMLInputElement>("input[type='text']")?.focus(),
    // The panel is gone if the user has left the board, which closing it would open again.
    actionAfter: () => {
      if (document.querySelector(MEMBERS_PANEL)) setMembersOpen(false);
    },
    content: (
      <>
        <FormattedMessage id="OnboardingTour.gpt-short.4" tagName="p" />
        <ActionButton />
      </>
    ),
  };
  return [
    ...createViewSteps(workspaceId, track, texts, members ? openMembers : undefined),
    ...(members ? [membersStep] : []),
    ...createBoardSteps(workspaceId, boardSteps, track),
  ];
}
