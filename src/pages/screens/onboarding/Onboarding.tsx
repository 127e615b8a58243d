/*
 * Leads a user from the choice between working alone and with a team through the tabs of the
 * chosen flow, and ends by opening a board or just closing. The state `place` drives the display:
 * null shows the choice, otherwise its tab decides which layout is rendered. On mount, `start`
 * resumes an unfinished team, shows the choice, or takes it from the address; `choosePersona` then
 * picks a flow. The framed tabs get their content and button handlers from `useOnboardingSteps`,
 * which calls back to go on or to finish. Each ending goes through `complete`, which takes effect
 * only once.
 */
import { useAtomValue } from 'jotai';
import { ArrowLeft } from 'lucide-react';
import { startTransition, useEffect, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { WEB_OB_AI_MAR_24 } from '../../../model/config/experiments';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { MessageReplacer } from '../../kit/animation/MessageReplacer';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { OnboardingFooter } from './OnboardingFooter';
import { OnboardingPersonaTab } from './OnboardingPersonaTab';
import { OnboardingTextButton } from './OnboardingTextButton';
import {
  type FramedTab,
  getTab,
  ONBOARDING_FLOWS,
  ONBOARDING_STEPS,
  type OnboardingTab,
  Persona,
} from './onboardingFlow';
import { PickBoardTemplateTab } from './PickBoardTemplateTab';
import { StepperBar } from './StepperBar';
import { useDoneElsewhere } from './useDoneElsewhere';
import { useFirstTasks } from './useFirstTasks';
import { useOnboardingSteps } from './useOnboardingSteps';
import { useOnboardingWorkspace } from './useOnboardingWorkspace';
import { useSingleRequest } from './useSingleRequest';
import './Onboarding.css';

/**
 * Loaded through a dynamic import, which is asked for when the AiSuggestions tab is the current
 * one. Until it has arrived, that tab shows the loader.
 */
const businessModule = new LazyModule(() => import('./business/AiSuggestionsTab'));

interface OnboardingProps {
  userName: string;
  userId: string;
  onAddTask: (title: string) => void;
  /**
   * Gets the title of the seed task from `finishWithBoard`, whereas `onAddTask` is handed to the
   * hook that manages the first tasks.
   */
  onAddSuggestion: (title: string) => void;
  /** The step of a team at which Velmo was closed, or 0. */
  unfinishedStep: number;
  /** Called with each step that the user could also skip, because the team's workspace exists. */
  markCompleted: (step: number) => void;
  /**
   * Called at most once for each mounted Onboarding, because `complete` guards it.
   */
  onComplete: () => void;
}

/** Leads a new user to their first tasks, or to a team's first board. */
export function Onboarding({
  userName,
  userId,
  onAddTask,
  onAddSuggestion,
  unfinishedStep,
  markCompleted,
  onComplete,
}: OnboardingProps) {
  const { formatMessage, locale } = useI18n();
  const analytics = useAnalytics();
  const [searchParams] = useSearchParams();
  const { experience } = useAtomValue(abExperimentState[WEB_OB_AI_MAR_24]);
  // The questions for businesses exist only in English.
  const isForBusiness = locale === 'en' && (experience === 'ai_based' || experience === 'ai_based_short');
  const { openSideBar, closeSideBar } = useMyDaySidebarOpenState();
  const { unfinished, joined, ...workspaces } = useOnboardingWorkspace(userId);
  const openBoard = useRouterSelectBoard();

  /** Null while the user chooses between working alone and with a team. */
  const [place, setPlace] = useState<{ persona: Persona; tab: OnboardingTab } | null>(null);
  // Set by `continueTeam`, by `choosePersona` for an unfinished workspace, or by the steps once
  // they have created one. The record is looked up separately and can still be missing while the
  // ID is known.
  const [workspaceId, setWorkspaceId] = useState<string | null>(null);
  // Runs the flows that need requests before a tab can be shown. While it runs, both persona cards
  // are disabled, and its error appears below them.
  const setup = useSingleRequest();
  // A ref changes at once, without waiting for a render, so a second call of `complete` in the
  // same tick already sees it. `useFirstTasks` gets the same ref.
  const isFinished = useRef(false);
  const workspace = useSyncQueryModelById('space', workspaceId);
  const tab = place?.tab;
  const business = useLazyModule(businessModule, tab === 'AiSuggestions');
  const firstTasks = useFirstTasks(onAddTask, isFinished);
  const steps = useOnboardingSteps({
    tab,
    userName,
    firstTasks,
    workspaceId,
    createWorkspace: workspaces.create,
    onWorkspaceCreated: setWorkspaceId,
    goOn: () => moveBy(1),
    complete,
  });

  // Shows a tab and saves a team's progress. The index in the flow is the step number: the second
  // tab has index 1 and saves step 1. The first tab has index 0, and a tab outside the flow gives
  // -1, so neither saves anything.
  function show(persona: Persona, next: OnboardingTab): void {
    const step = (ONBOARDING_FLOWS[persona] as readonly OnboardingTab[]).indexOf(next);
    // A team names its workspace in the first step.
    if (persona === Persona.Team && step > 0) markCompleted(step);
    // As a transition, the update lets React keep the current tab on screen if the next one isn't
    // ready to render.
    startTransition(() => setPlace({ persona, tab: next }));
  }

  // Goes `offset` tabs forward or backward within the current flow. It throws if no tab lies
  // there, so callers must know that one exists: `goBack` checks first, and the last step has to
  // finish instead of going on.
  function moveBy(offset: number): void {
    if (!place) return;
    const next = getTab(place.persona, place.tab, offset);
    if (!next) throw new ReferenceError(`Onboarding: no tab lies ${offset} from '${place.tab}'`);
    // The next tab's button lies at the same place.
    ignoreDoubleClick();
    show(place.persona, next);
  }

  // Goes to the previous tab, or back to the choice of persona from the first tab. The check with
  // `getTab` comes first because `moveBy` would throw there.
  function goBack(tab: FramedTab): void {
    const { backEvent } = ONBOARDING_STEPS[tab];
    if (backEvent) analytics?.track(backEvent);
    if (place && getTab(place.persona, tab, -1)) {
      moveBy(-1);
      return;
    }
    // No tab lies before this one, so the choice is shown again. The first tasks are dropped, and
    // whoever then picks another persona starts without them.
    setPlace(null);
    firstTasks.clear();
  }

  // Ends the onboarding. The flag is set before the callbacks run, so that a call from one of
  // them, from a second click or from `useDoneElsewhere` returns at once. The sidebar that `start`
  // closed is opened again.
  function complete(): void {
    if (isFinished.current) return;
    isFinished.current = true;
    ignoreDoubleClick();
    openSideBar();
    onComplete();
  }

  // Opens the board, if there is one, adds a suggested task and completes. The flag must be read
  // before `complete` sets it, or the suggestion would never be added. If the onboarding is
  // finished already, the board still opens, but no second suggestion is added.
  function finishWithBoard(boardId: string | undefined): void {
    if (boardId) openBoard(boardId);
    if (!isFinished.current) onAddSuggestion(formatMessage('Onboarding.seedTask.suggestion'));
    complete();
  }

  /** Creates a workspace and a board without further questions. */
  async function startShortFlow(): Promise<void> {
    // The board needs the workspace's ID, so the two requests run one after the other. If either
    // fails, `finishWithBoard` isn't reached and the choice stays on screen.
    const id = await workspaces.prepare('short');
    finishWithBoard((await workspaces.createFirstBoard(id)).id);
  }

  /** Shows a step of a team whose workspace exists, unless the workspace has its board already. */
  function continueTeam(spaceId: string, next: OnboardingTab): void {
    const board = workspaces.findFirstBoard(spaceId);
    if (board) {
      finishWithBoard(board.id);
      return;
    }
    // The ID is set along with the tab because AiSuggestions and PickBoardTemplate can't show
    // their content without the workspace's record.
    setWorkspaceId(spaceId);
    show(Persona.Team, next);
  }

  // Used both when the user picks a team and when `resumeBusinessFlow` takes up an unfinished
  // workspace.
  async function startBusinessFlow(): Promise<void> {
    continueTeam(await workspaces.prepare('ai'), 'AiSuggestions');
  }

  // The order of the cases matters. Membership in a joined workspace comes before the experiments,
  // and these come before an unfinished workspace: with 'short_ob', a user who has an unfinished
  // workspace gets the short flow, not the MarketingWorkspace tab. All others start at the first
  // tab of their persona.
  function choosePersona(persona: Persona): void {
    ignoreDoubleClick();
    analytics?.track('ob_use_case_selected', { extra_str1: persona === Persona.Team ? 'team' : 'just_me' });
    setup.clearError();
    // An invited user's team has its workspace already, and would get a second one of the same name.
    if (persona === Persona.Team && joined && !unfinished) {
      // If the joined workspace has no board, the ID is undefined and the onboarding finishes
      // without opening one.
      finishWithBoard(workspaces.findFirstBoard(joined.id)?.id);
    } else if (persona === Persona.Team && (isForBusiness || experience === 'short_ob')) {
      void setup.run(isForBusiness ? startBusinessFlow : startShortFlow);
    } else if (persona === Persona.Team && unfinished) {
      // The workspace exists already, so the user isn't asked to create it again.
      setWorkspaceId(unfinished.id);
      show(persona, 'MarketingWorkspace');
    } else show(persona, ONBOARDING_FLOWS[persona][0]);
  }

  // True if a step was saved, or if the unfinished workspace has no `gpt_flow` mark. With step 0
  // and that mark it is false, which leaves the workspace to `resumeBusinessFlow`.
  const hasNamedWorkspace = unfinishedStep > 0 || (!!unfinished && !unfinished.metadata?.gpt_flow);
  const start = useStableCallback(() => {
    // The saved step is used as an index into the team's flow: 3 reopens the tab at index 3, and 0
    // counts as 1. An index past the end gives PickBoardTemplate.
    if (hasNamedWorkspace) {
      // If the response with the workspace was lost, no step was saved.
      const next = ONBOARDING_FLOWS[Persona.Team][unfinishedStep || 1] ?? 'PickBoardTemplate';
      if (unfinished) continueTeam(unfinished.id, next);
      // The workspace was deleted on another device.
      else complete();
      return;
    }
    analytics?.track('ob_use_case_selection_showed');
    closeSideBar();
    // A known value makes the choice for the user, just as a click would. With any other value, or
    // none, the cards wait for a click.
    const flow = searchParams.get('website_registration_flow');
    if (flow === 'just_me') choosePersona(Persona.JustMe);
    else if (flow === 'team') choosePersona(Persona.Team);
  });
  useEffect(start, [start]);

  // Experiments may load later. Whoever has chosen by then isn't interrupted.
  const resumeBusinessFlow = useStableCallback(() => {
    // Named workspaces are left to `start`, so the two effects don't both resume the same one.
    if (isForBusiness && unfinished && !hasNamedWorkspace && !place) void setup.run(startBusinessFlow);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both decide whether there is something to resume
  useEffect(resumeBusinessFlow, [resumeBusinessFlow, isForBusiness, unfinished?.id]);

  // The typed tasks are added first, because `complete` sets the flag that `useFirstTasks` shares
  // and closes the onboarding.
  useDoneElsewhere(place?.persona, workspace, () => {
    firstTasks.addTypedTasks();
    complete();
  });

  // Tracks a framed or template tab when it appears. Typing re-renders the component but doesn't
  // change the tab, so it isn't tracked again.
  useEffect(() => {
    if (!tab || tab === 'AiSuggestions') return;
    const extras = tab === 'PickBoardTemplate' ? { extra_str2: '' } : undefined;
    analytics?.track(ONBOARDING_STEPS[tab].shownEvent, extras);
  }, [analytics, tab]);

  if (!tab) {
    return (
      <div className="Onboarding">
        <div className="Onboarding__header" />
        <div className="Onboarding__tab">
          <OnboardingPersonaTab
            name={userName}
            onClick={choosePersona}
            isLoading={setup.isRunning}
            error={setup.error !== undefined && <RequestErrorMessage error={setup.error} />}
          />
        </div>
      </div>
    );
  }

  // Needs both the lazy module and the workspace's record, which can arrive in either order.
  if (tab === 'AiSuggestions') {
    if (!business || !workspace) return <AppLoader />;
    return (
      <business.AiSuggestionsTab
        space={workspace}
        isShort={experience === 'ai_based_short'}
        onFinish={finishWithBoard}
      />
    );
  }

  // The frame stays empty until the workspace's record has arrived.
  if (tab === 'PickBoardTemplate') {
    return (
      <div className="Onboarding Onboarding--wide">
        {workspace && (
          <PickBoardTemplateTab
            space={workspace}
            initialTag={searchParams.get('ob_ws_tag') ?? undefined}
            members={Object.keys(workspace.members)}
            onCreated={finishWithBoard}
            onSkip={complete}
          />
        )}
      </div>
    );
  }

  // Only tabs with the common header and footer get here. The stepper's `step` counts from 0,
  // while the bar is given a count from 1: step 2 is passed as 3.
  const { title, stepper, hasBackButton } = ONBOARDING_STEPS[tab];
  const step = steps[tab];
  return (
    <div className="Onboarding">
      <header className="Onboarding__header">
        {hasBackButton && (
          <OnboardingTextButton aria-label={formatMessage('_.buttons.back')} onClick={() => goBack(tab)}>
            <ArrowLeft className="rtl-mirror-icon" aria-hidden />
          </OnboardingTextButton>
        )}
        <div className="Onboarding__title">
          <MessageReplacer>{title ? formatMessage(title) : ''}</MessageReplacer>
        </div>
        {stepper && <StepperBar stepCount={stepper.maxSteps} currentStep={stepper.step + 1} />}
      </header>
      <div className="Onboarding__tab">{step.content}</div>
      <OnboardingFooter
        onSkipClick={step.onSkip}
        isContinueFocused={step.isContinueFocused ?? false}
        isContinueEnabled={step.canContinue}
        isContinueLoading={step.isLoading ?? false}
        isSent={step.isSent ?? false}
        onContinueClick={step.onContinue}
      />
    </div>
  );
}
