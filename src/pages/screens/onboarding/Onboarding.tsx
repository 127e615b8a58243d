import { atom, useAtomValue, useSetAtom } from 'jotai';
import { ArrowLeft } from 'lucide-react';
import { startTransition, useEffect, useMemo, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { deriveId } from '../../../base/deriveId';
import { useI18n } from '../../../i18n/useI18n';
import { WEB_OB_AI_MAR_24 } from '../../../model/config/experiments';
import { captureException } from '../../../model/utils/captureException';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { onboardingGPTState } from '../../data/account/onboardingGPTState';
import { useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { useSyncQueryAll } from '../../data/store/useSyncQueryAll';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { taskSelectors } from '../../data/tasks/taskSelectors';
import { useSyncUpdateSpaces } from '../../data/workspaces/useSyncUpdateSpaces';
import { MessageReplacer } from '../../kit/animation/MessageReplacer';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { NameWorkspaceTab } from './NameWorkspaceTab';
import { OnboardingAddTasksTab } from './OnboardingAddTasksTab';
import { OnboardingAddTeammatesTab } from './OnboardingAddTeammatesTab';
import { OnboardingFooter } from './OnboardingFooter';
import { OnboardingMarketingTab } from './OnboardingMarketingTab';
import { OnboardingPersonaTab } from './OnboardingPersonaTab';
import { OnboardingTextButton } from './OnboardingTextButton';
import {
  BACK_EVENTS,
  CONTINUE_EVENTS,
  getTab,
  isHowItWorksTab,
  ONBOARDING_FLOWS,
  type OnboardingTab,
  Persona,
  SHOWN_EVENTS,
  STEP_TITLES,
} from './onboardingFlow';
import { PickBoardTemplateTab } from './PickBoardTemplateTab';
import { StepperBar } from './StepperBar';
import { useInvitations } from './useInvitations';
import { useOnboardingWorkspace } from './useOnboardingWorkspace';
import './Onboarding.css';

const businessModule = new LazyModule(() => import('./business/AiSuggestionsTab'));

const NO_TASKS = ['', '', ''];
const SHORT_FLOW_TEMPLATE = 'data/board_team_management.json';

interface OnboardingProps {
  userName: string;
  userId: string;
  onAddTask: (title: string) => void;
  onAddSuggestion: (title: string) => void;
  /** The step of a team at which Velmo was closed, or 0. */
  unfinishedStep: number;
  /** Called with each step that the user could also skip, because the team's workspace exists. */
  markCompleted: (step: number) => void;
  onComplete: () => void;
}

/** Whether the service knows a task with this title. */
function createSeedTaskAtom(title: string) {
  return atom((get) =>
    [...get(taskSelectors.allAsMap).values()].some((task) => task.title === title && !!task.lastUpdateDate),
  );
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
  const { unfinished, create: createWorkspace } = useOnboardingWorkspace(userId);
  const boards = useSyncQueryAll('board');
  const setGPTState = useSetAtom(onboardingGPTState);
  const updateSpaces = useSyncUpdateSpaces();
  const createBoard = useSyncCreateBoard();
  const openBoard = useRouterSelectBoard();

  const [place, setPlace] = useState<{ persona: Persona; tab: OnboardingTab } | null>(null);
  const [taskNames, setTaskNames] = useState<readonly string[]>(NO_TASKS);
  const [workspaceName, setWorkspaceName] = useState('');
  const [workspaceId, setWorkspaceId] = useState<string | null>(null);
  const [request, setRequest] = useState<{ isRunning: boolean; error?: unknown }>({ isRunning: false });
  const isFinished = useRef(false);
  const workspace = useSyncQueryModelById('space', workspaceId);
  const tab = place?.tab;
  const business = useLazyModule(businessModule, tab === 'AiSuggestions');
  const invitations = useInvitations(workspaceId, () => {
    if (tab === 'InviteTeammates') moveBy(1);
  });

  function show(persona: Persona, next: OnboardingTab): void {
    const step = ONBOARDING_FLOWS[persona].findIndex((flowStep) => flowStep.tab === next);
    // A team names its workspace in the first step.
    if (persona === Persona.Team && step > 0) markCompleted(step);
    startTransition(() => setPlace({ persona, tab: next }));
  }
  const moveBy = (offset: number) => {
    if (!place) return;
    const next = getTab(place.persona, place.tab, offset);
    if (!next) throw new ReferenceError(`Onboarding: no tab lies ${offset} from '${place.tab}'`);
    // The next tab's button lies at the same place.
    ignoreDoubleClick();
    show(place.persona, next);
  };

  /** Runs one request at a time and keeps its error for the shown tab. */
  async function run(work: () => Promise<void>): Promise<void> {
    if (request.isRunning) return;
    setRequest({ isRunning: true });
    try {
      await work();
      setRequest({ isRunning: false });
    } catch (error) {
      captureException(error);
      setRequest({ isRunning: false, error });
    }
  }

  function complete(): void {
    if (isFinished.current) return;
    isFinished.current = true;
    ignoreDoubleClick();
    openSideBar();
    onComplete();
  }

  function finish(): void {
    if (!isFinished.current) onAddSuggestion(formatMessage('Onboarding.seedTask.suggestion'));
    complete();
  }

  /** Returns the ID of a workspace for a user who isn't asked for its name. */
  async function prepareWorkspace(flow: 'short' | 'ai'): Promise<string> {
    const id =
      unfinished?.id ??
      (await createWorkspace(formatMessage('Onboarding.defaultWorkspaceName'), { gpt_flow: flow }));
    setGPTState({ unfinishedWorkspaceId: id });
    return id;
  }

  /** Creates a workspace and a board without further questions. */
  async function startShortFlow(): Promise<void> {
    const id = await prepareWorkspace('short');
    const board = await createBoard({
      spaceRecord: { id },
      // As for the workspace, a second attempt must not create a second board.
      id: deriveId('onboardingBoard', id),
      name: formatMessage('Onboarding.myNewBoard'),
      members: new Map(),
      templateDataKey: SHORT_FLOW_TEMPLATE,
      excludeCardsFromTemplateData: true,
    });
    openBoard(board.id);
    finish();
  }

  /** Opens the workspace's board if Velmo was closed before the response that contained it arrived. */
  function openCreatedBoard(spaceId: string): boolean {
    const board = [...boards.values()].find((candidate) => candidate.spaceId === spaceId);
    if (!board) return false;
    openBoard(board.id);
    finish();
    return true;
  }

  async function startBusinessFlow(): Promise<void> {
    const id = await prepareWorkspace('ai');
    if (openCreatedBoard(id)) return;
    setWorkspaceId(id);
    show(Persona.Team, 'AiSuggestions');
  }

  /** Goes on where Velmo was closed, unless the workspace has a board or was deleted on another device. */
  function resume(): void {
    if (!unfinished) complete();
    else if (!openCreatedBoard(unfinished.id)) {
      setWorkspaceId(unfinished.id);
      // If the response with the workspace was lost, no step was saved.
      show(Persona.Team, ONBOARDING_FLOWS[Persona.Team][unfinishedStep || 1]?.tab ?? 'PickBoardTemplate');
    }
  }

  function choosePersona(persona: Persona): void {
    ignoreDoubleClick();
    analytics?.track('ob_use_case_selected', { extra_str1: persona === Persona.Team ? 'team' : 'just_me' });
    setRequest({ isRunning: false });
    if (persona === Persona.Team && (isForBusiness || experience === 'short_ob')) {
      void run(isForBusiness ? startBusinessFlow : startShortFlow);
      return;
    }
    const [{ tab: first }] = ONBOARDING_FLOWS[persona];
    if (persona === Persona.Team && unfinished) {
      setWorkspaceId(unfinished.id);
      show(persona, 'MarketingWorkspace');
    } else show(persona, first);
  }

  const hasNamedWorkspace = unfinishedStep > 0 || (!!unfinished && !unfinished.metadata?.gpt_flow);
  const start = useStableCallback(() => {
    if (hasNamedWorkspace) {
      resume();
      return;
    }
    analytics?.track('ob_use_case_selection_showed');
    closeSideBar();
    const flow = searchParams.get('website_registration_flow');
    if (flow === 'just_me') choosePersona(Persona.JustMe);
    else if (flow === 'team') choosePersona(Persona.Team);
  });
  useEffect(start, [start]);

  // Experiments may load later. Whoever has chosen by then isn't interrupted.
  const resumeBusinessFlow = useStableCallback(() => {
    if (isForBusiness && unfinished && !hasNamedWorkspace && !place) void run(startBusinessFlow);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both decide whether there is something to resume
  useEffect(resumeBusinessFlow, [resumeBusinessFlow, isForBusiness, unfinished?.id]);

  // The user has gone through the first steps on another device.
  const isDoneElsewhere = useAtomValue(
    useMemo(() => createSeedTaskAtom(formatMessage('Onboarding.seedTask.suggestion')), [formatMessage]),
  );
  const completeIfDone = useStableCallback(() => {
    if (!isDoneElsewhere || place?.persona !== Persona.JustMe) return;
    addTypedTasks();
    complete();
  });
  // The steps also close as soon as the service reports that they are done, whatever the user is typing.
  useSubmitOnLeave(() => {
    // Velmo may go on, and must not add them again.
    if (addTypedTasks()) setTaskNames(NO_TASKS);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both decide whether the steps are over
  useEffect(completeIfDone, [completeIfDone, isDoneElsewhere, place?.persona]);

  useEffect(() => {
    const event = tab && SHOWN_EVENTS[tab];
    if (event) analytics?.track(event, tab === 'PickBoardTemplate' ? { extra_str2: '' } : undefined);
  }, [analytics, tab]);

  // The workspace was deleted on another device, so nothing is left to set up.
  const lastWorkspace = useRef(workspace);
  const completeIfDeleted = useStableCallback(() => {
    if (place?.persona === Persona.Team && lastWorkspace.current && !workspace) complete();
    lastWorkspace.current = workspace;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the function reads the latest workspace
  useEffect(completeIfDeleted, [completeIfDeleted, workspace]);

  const spaceName = workspaceName.trim();
  const nameWorkspace = () =>
    run(async () => {
      if (!spaceName) return;
      const id = await createWorkspace(spaceName);
      // If an earlier response was lost, the workspace exists already and may have the name entered then.
      updateSpaces([{ id, key: 'name', value: spaceName }]);
      for (const event of ['ob_space_name_submitted', 'space_name_submitted']) {
        analytics?.track(event, { extra_str1: id });
      }
      setWorkspaceId(id);
      moveBy(1);
    });

  /** Returns whether there were any. */
  function addTypedTasks(): boolean {
    const titles = taskNames.map((name) => name.trim()).filter(Boolean);
    if (titles.length === 0 || isFinished.current) return false;
    // Each new task appears above the others.
    for (const title of titles.toReversed()) onAddTask(title);
    analytics?.track('ob_myday_fue_submitted', { extra_double1: titles.length });
    return true;
  }

  function addTasks(): void {
    if (addTypedTasks()) complete();
  }

  function handleContinue(): void {
    if (tab === 'AddTasks') addTasks();
    else if (tab === 'NameYourWorkspace') void nameWorkspace();
    else if (tab === 'InviteTeammates') invitations.send();
    else if (tab && isHowItWorksTab(tab)) {
      analytics?.track(CONTINUE_EVENTS[tab]);
      moveBy(1);
    }
  }

  function skip(): void {
    if (tab === 'AddTasks') {
      analytics?.track('ob_myday_fue_skipped');
      complete();
    } else {
      analytics?.track('ob_space_member_invites_skipped');
      moveBy(1);
    }
  }

  function goBack(): void {
    if (!place) return;
    const event = BACK_EVENTS[place.tab];
    if (event) analytics?.track(event);
    if (getTab(place.persona, place.tab, -1)) {
      moveBy(-1);
      return;
    }
    setPlace(null);
    setTaskNames(NO_TASKS);
  }

  function isContinueEnabled(): boolean {
    if (tab === 'AddTasks') return taskNames.some((name) => name.trim());
    if (tab === 'NameYourWorkspace') return spaceName !== '';
    if (tab === 'InviteTeammates') return invitations.canSend;
    return true;
  }

  if (!place || !tab) {
    return (
      <div className="Onboarding">
        <div className="Onboarding__header" />
        <div className="Onboarding__tab">
          <OnboardingPersonaTab
            name={userName}
            onClick={choosePersona}
            isLoading={request.isRunning}
            error={request.error !== undefined && <RequestErrorMessage error={request.error} />}
          />
        </div>
      </div>
    );
  }

  if (tab === 'AiSuggestions') {
    if (!business || !workspace) return <AppLoader />;
    return (
      <business.AiSuggestionsTab
        space={workspace}
        isShort={experience === 'ai_based_short'}
        onFinish={(boardId) => {
          if (boardId) openBoard(boardId);
          finish();
        }}
      />
    );
  }

  if (tab === 'PickBoardTemplate') {
    return (
      <div className="Onboarding Onboarding--wide">
        {workspace && (
          <PickBoardTemplateTab
            space={workspace}
            initialTag={searchParams.get('ob_ws_tag') ?? undefined}
            members={Object.keys(workspace.members)}
            onCreated={(boardId) => {
              openBoard(boardId);
              finish();
            }}
            onSkip={complete}
          />
        )}
      </div>
    );
  }

  const title = STEP_TITLES[tab];
  const stepper = ONBOARDING_FLOWS[place.persona].find((step) => step.tab === tab)?.stepper;
  const hasSkip = tab === 'AddTasks' || tab === 'InviteTeammates';
  return (
    <div className="Onboarding">
      <header className="Onboarding__header">
        {tab in BACK_EVENTS && (
          <OnboardingTextButton aria-label={formatMessage('_.buttons.back')} onClick={goBack}>
            <ArrowLeft className="rtl-mirror-icon" aria-hidden />
          </OnboardingTextButton>
        )}
        <div className="Onboarding__title">
          <MessageReplacer>{title ? formatMessage(title) : ''}</MessageReplacer>
        </div>
        {stepper && <StepperBar stepCount={stepper.maxSteps} currentStep={stepper.step + 1} />}
      </header>
      <div className="Onboarding__tab">
        {tab === 'AddTasks' && (
          <OnboardingAddTasksTab
            name={userName}
            taskNames={taskNames}
            onChange={setTaskNames}
            onSubmit={addTasks}
          />
        )}
        {tab === 'NameYourWorkspace' && (
          <NameWorkspaceTab
            name={workspaceName}
            isBusy={request.isRunning}
            error={request.error}
            onChange={setWorkspaceName}
            onSubmit={() => void nameWorkspace()}
          />
        )}
        {isHowItWorksTab(tab) && <OnboardingMarketingTab key={tab} type={tab} />}
        {tab === 'InviteTeammates' && workspaceId && (
          <OnboardingAddTeammatesTab
            workspaceId={workspaceId}
            values={invitations.emails}
            onChange={invitations.setEmails}
            onTextFieldChange={invitations.setText}
            errorMessage={invitations.errorMessage}
          />
        )}
      </div>
      <OnboardingFooter
        onSkipClick={hasSkip ? skip : undefined}
        isContinueFocused={isHowItWorksTab(tab)}
        isContinueEnabled={isContinueEnabled()}
        isContinueLoading={request.isRunning || invitations.isSending}
        isSent={tab === 'InviteTeammates' && invitations.isSent}
        onContinueClick={handleContinue}
      />
    </div>
  );
}
