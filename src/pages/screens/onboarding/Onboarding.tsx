import { atom, useAtomValue } from 'jotai';
import { ArrowLeft } from 'lucide-react';
import { startTransition, useEffect, useMemo, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useI18n } from '../../../i18n/useI18n';
import { WEB_OB_AI_MAR_24 } from '../../../model/config/experiments';
import { captureException } from '../../../model/utils/captureException';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { cacheTaxonomy } from '../../data/store/cacheTaxonomy';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncCreateWorkspace } from '../../data/workspaces/useSyncCreateWorkspace';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { useSyncUpdateSpaces } from '../../data/workspaces/useSyncUpdateSpaces';
import { MessageReplacer } from '../../kit/animation/MessageReplacer';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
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
import './Onboarding.css';

const NO_TASKS = ['', '', ''];
const SHORT_FLOW_TEMPLATE = 'data/board_team_management.json';

interface OnboardingProps {
  userName: string;
  userId: string;
  onAddTask: (title: string) => void;
  onAddSuggestion: (title: string) => void;
  /** Called as soon as the user could go on without the remaining steps. */
  markCompleted: () => void;
  onComplete: () => void;
}

/** Whether the service knows a task with this title. */
function createSeedTaskAtom(title: string) {
  return atom((get) =>
    get(cacheTaxonomy.task.all).list.some((task) => task.title === title && !!task.lastUpdateDate),
  );
}

/** Leads a new user to their first tasks, or to a team's first board. */
export function Onboarding({
  userName,
  userId,
  onAddTask,
  onAddSuggestion,
  markCompleted,
  onComplete,
}: OnboardingProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const [searchParams] = useSearchParams();
  const { experience } = useAtomValue(abExperimentState[WEB_OB_AI_MAR_24]);
  const { openSideBar, closeSideBar } = useMyDaySidebarOpenState();
  const spaces = useSyncSpaces();
  const createWorkspace = useSyncCreateWorkspace();
  const updateSpaces = useSyncUpdateSpaces();
  const createBoard = useSyncCreateBoard();
  const openBoard = useRouterSelectBoard();

  const [place, setPlace] = useState<{ persona: Persona; tab: OnboardingTab } | null>(null);
  const [taskNames, setTaskNames] = useState<readonly string[]>(NO_TASKS);
  const [workspaceName, setWorkspaceName] = useState('');
  // A retry after a lost response sends the same IDs, so that it creates nothing twice.
  const [newIds] = useState(() => ({
    workspace: createGlobalModelId('uuid4'),
    board: createGlobalModelId('uuid4'),
  }));
  const [workspaceId, setWorkspaceId] = useState<string | null>(null);
  const [request, setRequest] = useState<{ isRunning: boolean; error?: unknown }>({ isRunning: false });
  const isFinished = useRef(false);
  const workspace = useSyncQueryModelById('space', workspaceId);
  const tab = place?.tab;
  const invitations = useInvitations(workspaceId, () => {
    if (tab === 'InviteTeammates') moveBy(1);
  });

  const show = (persona: Persona, next: OnboardingTab) =>
    startTransition(() => setPlace({ persona, tab: next }));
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

  async function createNamedWorkspace(name: string, metadata: object = {}): Promise<string> {
    const { id } = await createWorkspace({
      id: newIds.workspace,
      spaceName: name,
      // The mark is synced to all members, so it names the one whose first steps these are.
      metadata: { onboarding: userId, ...metadata },
    });
    analytics?.track('space_created', { extra_str1: 'onboarding', extra_str2: id });
    return id;
  }

  /** Creates a workspace and a board without further questions. */
  async function startShortFlow(): Promise<void> {
    const [existing] = spaces.values();
    const id =
      existing?.id ??
      (await createNamedWorkspace(formatMessage('Onboarding.defaultWorkspaceName'), { gpt_flow: 'short' }));
    const board = await createBoard({
      spaceRecord: { id },
      id: newIds.board,
      name: formatMessage('Onboarding.myNewBoard'),
      members: new Map(),
      templateDataKey: SHORT_FLOW_TEMPLATE,
      excludeCardsFromTemplateData: true,
    });
    openBoard(board.id);
    finish();
  }

  function choosePersona(persona: Persona): void {
    ignoreDoubleClick();
    analytics?.track('ob_use_case_selected', { extra_str1: persona === Persona.Team ? 'team' : 'just_me' });
    setRequest({ isRunning: false });
    if (persona === Persona.Team && experience === 'short_ob') {
      void run(startShortFlow);
      return;
    }
    const [{ tab: first }] = ONBOARDING_FLOWS[persona];
    // The workspace exists already if Velmo was closed before the response arrived.
    const unfinished =
      persona === Persona.Team &&
      [...spaces.values()].find(({ metadata }) => metadata?.onboarding === userId);
    if (unfinished) {
      setWorkspaceId(unfinished.id);
      markCompleted();
    }
    show(persona, unfinished ? 'MarketingWorkspace' : first);
  }

  const start = useStableCallback(() => {
    analytics?.track('ob_use_case_selection_showed');
    closeSideBar();
    const flow = searchParams.get('website_registration_flow');
    if (flow === 'just_me') choosePersona(Persona.JustMe);
    else if (flow === 'team') choosePersona(Persona.Team);
  });
  useEffect(start, [start]);

  // The user has gone through the first steps on another device.
  const isDoneElsewhere = useAtomValue(
    useMemo(() => createSeedTaskAtom(formatMessage('Onboarding.seedTask.suggestion')), [formatMessage]),
  );
  const completeIfDone = useStableCallback(() => {
    if (isDoneElsewhere && place?.persona === Persona.JustMe) complete();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both decide whether the steps are over
  useEffect(completeIfDone, [completeIfDone, isDoneElsewhere, place?.persona]);

  useEffect(() => {
    if (!tab) return;
    const isTemplateTab = tab === 'PickBoardTemplate';
    analytics?.track(SHOWN_EVENTS[tab], isTemplateTab ? { extra_str2: '' } : undefined);
  }, [analytics, tab]);

  const spaceName = workspaceName.trim();
  const nameWorkspace = () =>
    run(async () => {
      if (!spaceName) return;
      const id = await createNamedWorkspace(spaceName);
      // If an earlier response was lost, the workspace exists already and may have the name entered then.
      updateSpaces([{ id, key: 'name', value: spaceName }]);
      for (const event of ['ob_space_name_submitted', 'space_name_submitted']) {
        analytics?.track(event, { extra_str1: id });
      }
      setWorkspaceId(id);
      markCompleted();
      moveBy(1);
    });

  function addTasks(): void {
    const titles = taskNames.map((name) => name.trim()).filter(Boolean);
    if (titles.length === 0 || isFinished.current) return;
    for (const title of titles) onAddTask(title);
    analytics?.track('ob_myday_fue_submitted', { extra_double1: titles.length });
    complete();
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

  if (tab === 'PickBoardTemplate') {
    return (
      <div className="Onboarding Onboarding--wide">
        {workspace && (
          <PickBoardTemplateTab
            space={workspace}
            initialTag={searchParams.get('ob_ws_tag') ?? undefined}
            members={invitations.invitedMembers}
            onCreated={(boardId) => {
              openBoard(boardId);
              finish();
            }}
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
            <ArrowLeft className="u-small-icon rtl-mirror-icon" aria-hidden />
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
        isContinueEnabled={isContinueEnabled()}
        isContinueLoading={request.isRunning || invitations.isSending}
        isSent={tab === 'InviteTeammates' && invitations.isSent}
        onContinueClick={handleContinue}
      />
    </div>
  );
}
