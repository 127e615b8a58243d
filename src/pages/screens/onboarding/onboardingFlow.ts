import type { MessageId } from '../../../i18n/MessageId';

export enum Persona {
  JustMe = 0,
  Team = 1,
}

/** The steps that explain what a team can do. */
export type MarketingTab =
  'MarketingWorkspace' | 'MarketingTemplates' | 'MarketingDragAndDrop' | 'MarketingPeopleView';

/** The steps that share the header and the footer. */
export type FramedTab = 'AddTasks' | 'NameYourWorkspace' | MarketingTab | 'InviteTeammates';

type FlowTab = FramedTab | 'PickBoardTemplate';

/** "AiSuggestions" replaces all steps of a team. */
export type OnboardingTab = FlowTab | 'AiSuggestions';

/**
 * The steps for each kind of user, in order. The step at which a team closed Velmo is saved as an index in its
 * flow. Whoever closed an earlier version continues at another step if you insert, remove or move one.
 */
export const ONBOARDING_FLOWS: Record<Persona, readonly [FlowTab, ...FlowTab[]]> = {
  [Persona.JustMe]: ['AddTasks'],
  [Persona.Team]: [
    'NameYourWorkspace',
    'MarketingWorkspace',
    'MarketingTemplates',
    'MarketingDragAndDrop',
    'MarketingPeopleView',
    'InviteTeammates',
    'PickBoardTemplate',
  ],
};

interface StepDefinition {
  readonly title?: MessageId;
  readonly stepper?: { readonly step: number; readonly maxSteps: number };
  readonly hasBackButton?: boolean;
  /** The usage events that are sent when the step is shown and when its buttons are clicked. */
  readonly shownEvent: string;
  readonly continueEvent?: string;
  readonly backEvent?: string;
}

/** What is fixed about each step. `useOnboardingSteps` adds what it shows and what its buttons do. */
export const ONBOARDING_STEPS: Record<FlowTab, StepDefinition> &
  Record<MarketingTab, { readonly continueEvent: string }> = {
  AddTasks: {
    stepper: { step: 0, maxSteps: 3 },
    hasBackButton: true,
    shownEvent: 'ob_myday_fue_showed',
  },
  NameYourWorkspace: {
    title: 'Onboarding.stepTitle.nameYourWorkspace',
    stepper: { step: 1, maxSteps: 6 },
    shownEvent: 'ob_space_name_screen_showed',
  },
  // It has no back button, because the workspace that was named in the previous step exists already.
  MarketingWorkspace: {
    title: 'Onboarding.stepTitle.marketingWorkspace',
    stepper: { step: 2, maxSteps: 6 },
    shownEvent: 'ob_marketing_workspace_showed',
    continueEvent: 'ob_marketing_workspace_continue_tapped',
  },
  // It counts as the third step, but is designed without a stepper.
  MarketingTemplates: {
    title: 'Onboarding.stepTitle.marketingTemplates',
    hasBackButton: true,
    shownEvent: 'ob_marketing_templates_showed',
    continueEvent: 'ob_marketing_templates_continue_tapped',
    backEvent: 'ob_marketing_templates_back_tapped',
  },
  MarketingDragAndDrop: {
    title: 'Onboarding.stepTitle.marketingDragAndDrop',
    stepper: { step: 4, maxSteps: 6 },
    hasBackButton: true,
    shownEvent: 'ob_marketing_drag_and_drop_showed',
    continueEvent: 'ob_marketing_drag_and_drop_continue_tapped',
    backEvent: 'ob_marketing_drag_and_drop_back_tapped',
  },
  MarketingPeopleView: {
    title: 'Onboarding.stepTitle.marketingPeopleView',
    stepper: { step: 5, maxSteps: 6 },
    hasBackButton: true,
    shownEvent: 'ob_marketing_people_view_showed',
    continueEvent: 'ob_marketing_people_view_continue_tapped',
    backEvent: 'ob_marketing_people_view_back_tapped',
  },
  InviteTeammates: {
    title: 'Onboarding.stepTitle.inviteTeammates',
    stepper: { step: 6, maxSteps: 6 },
    shownEvent: 'ob_space_member_invite_screen_showed',
  },
  PickBoardTemplate: { shownEvent: 'ob_template_screen_showed' },
};

/** Returns the tab that lies `offset` steps after the given one, or undefined if the flow has no such tab. */
export function getTab(persona: Persona, tab: OnboardingTab, offset: number): OnboardingTab | undefined {
  const flow: readonly OnboardingTab[] = ONBOARDING_FLOWS[persona];
  return flow[flow.indexOf(tab) + offset];
}
