import type { MessageId } from '../../../i18n/MessageId';

export enum Persona {
  JustMe = 0,
  Team = 1,
}

export type HowItWorksTab =
  'MarketingWorkspace' | 'MarketingTemplates' | 'MarketingDragAndDrop' | 'MarketingPeopleView';

type FlowTab = 'AddTasks' | 'NameYourWorkspace' | HowItWorksTab | 'InviteTeammates' | 'PickBoardTemplate';

/** "AiSuggestions" replaces all steps of a team. */
export type OnboardingTab = FlowTab | 'AiSuggestions';

interface FlowStep {
  readonly tab: FlowTab;
  readonly stepper?: { readonly step: number; readonly maxSteps: number };
}

/** The steps for each kind of user, in order. */
export const ONBOARDING_FLOWS: Record<Persona, readonly [FlowStep, ...FlowStep[]]> = {
  [Persona.JustMe]: [{ tab: 'AddTasks', stepper: { step: 0, maxSteps: 3 } }],
  [Persona.Team]: [
    { tab: 'NameYourWorkspace', stepper: { step: 1, maxSteps: 6 } },
    { tab: 'MarketingWorkspace', stepper: { step: 2, maxSteps: 6 } },
    { tab: 'MarketingTemplates' },
    { tab: 'MarketingDragAndDrop', stepper: { step: 4, maxSteps: 6 } },
    { tab: 'MarketingPeopleView', stepper: { step: 5, maxSteps: 6 } },
    { tab: 'InviteTeammates', stepper: { step: 6, maxSteps: 6 } },
    { tab: 'PickBoardTemplate' },
  ],
};

export const STEP_TITLES: Partial<Record<OnboardingTab, MessageId>> = {
  NameYourWorkspace: 'Onboarding.stepTitle.nameYourWorkspace',
  InviteTeammates: 'Onboarding.stepTitle.inviteTeammates',
  MarketingWorkspace: 'Onboarding.stepTitle.marketingWorkspace',
  MarketingTemplates: 'Onboarding.stepTitle.marketingTemplates',
  MarketingDragAndDrop: 'Onboarding.stepTitle.marketingDragAndDrop',
  MarketingPeopleView: 'Onboarding.stepTitle.marketingPeopleView',
};

/** The usage event that is sent when a tab is shown. */
export const SHOWN_EVENTS: Partial<Record<OnboardingTab, string>> = {
  AddTasks: 'ob_myday_fue_showed',
  NameYourWorkspace: 'ob_space_name_screen_showed',
  InviteTeammates: 'ob_space_member_invite_screen_showed',
  PickBoardTemplate: 'ob_template_screen_showed',
  MarketingWorkspace: 'ob_marketing_workspace_showed',
  MarketingTemplates: 'ob_marketing_templates_showed',
  MarketingDragAndDrop: 'ob_marketing_drag_and_drop_showed',
  MarketingPeopleView: 'ob_marketing_people_view_showed',
};

export const CONTINUE_EVENTS: Record<HowItWorksTab, string> = {
  MarketingWorkspace: 'ob_marketing_workspace_continue_tapped',
  MarketingTemplates: 'ob_marketing_templates_continue_tapped',
  MarketingDragAndDrop: 'ob_marketing_drag_and_drop_continue_tapped',
  MarketingPeopleView: 'ob_marketing_people_view_continue_tapped',
};

/** The tabs with a back button. Before `MarketingWorkspace` lies the workspace, which then exists already. */
export const BACK_EVENTS: Partial<Record<OnboardingTab, string | null>> = {
  AddTasks: null,
  MarketingTemplates: 'ob_marketing_templates_back_tapped',
  MarketingDragAndDrop: 'ob_marketing_drag_and_drop_back_tapped',
  MarketingPeopleView: 'ob_marketing_people_view_back_tapped',
};

export function isHowItWorksTab(tab: OnboardingTab): tab is HowItWorksTab {
  return Object.hasOwn(CONTINUE_EVENTS, tab);
}

/** Returns the tab that lies `offset` steps after the given one, or undefined if the flow has no such tab. */
export function getTab(persona: Persona, tab: OnboardingTab, offset: number): OnboardingTab | undefined {
  const flow = ONBOARDING_FLOWS[persona];
  return flow[flow.findIndex((step) => step.tab === tab) + offset]?.tab;
}
