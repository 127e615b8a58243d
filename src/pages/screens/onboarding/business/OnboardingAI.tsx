/*
 * Leads through a series of questions with one flow object as the source of truth. No step is
 * stored: getStep derives it from the answers, Continue adds answers through continueFrom, and
 * Back merges the entry of BACK_CHANGES. The records keyed by BusinessStep must name every step,
 * so a new step won't compile until each has an entry. Sending or skipping the invitations leads
 * to finish, which creates the boards and reports them to the parent. The preview reads the same
 * flow.
 */
import { ArrowLeft, Check, ChevronDown } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { captureException } from '../../../../model/utils/captureException';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateMultipleBoards } from '../../../data/boards/useSyncCreateMultipleBoards';
import { BareButton } from '../../../kit/buttons/BareButton';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { TabsReplacerContainer } from '../../../kit/navigation/TabsReplacerContainer';
import { TabsTab } from '../../../kit/navigation/TabsTab';
import { AppLoader } from '../../../kit/placeholders/AppLoader';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { OnboardingTextButton } from '../OnboardingTextButton';
import { useInvitations } from '../useInvitations';
import { BusinessPreview } from './BusinessPreview';
import { BusinessOptions, BusinessStepFrame } from './BusinessStepFrame';
import {
  BACK_CHANGES,
  type BoardChoice,
  type BusinessFlow,
  type BusinessStep,
  CATEGORY_OPTIONS,
  chooseBoard,
  createBoardsData,
  findBundle,
  getStep,
  getSuggestedBoards,
  NEW_BUSINESS_FLOW,
  TEAM_SIZES,
  type TeamSize,
} from './businessFlow';
import { CategoryPicker } from './CategoryPicker';
import { Invite } from './Invite';
import './OnboardingAI.css';

/**
 * Boards get their ids when they are chosen, long before they are created. Sections get theirs
 * when createBoardsData calls this.
 */
const createId = () => createGlobalModelId('uuid4');

interface OnboardingAIProps {
  workspaceId: string;
  /** Offers to invite the team later, instead of a link to copy. */
  allowSkipInvite: boolean;
  onFinish: (result: { boards: readonly BoardRecord[]; autoOpenCalendly: boolean }) => void;
}

/**
 * Asks a business about its work and creates boards that suit it. It is only shown in English, so its texts
 * are not in the catalogs.
 */
export function OnboardingAI({ workspaceId, allowSkipInvite, onFinish }: OnboardingAIProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const createBoards = useSyncCreateMultipleBoards();
  const [flow, setFlow] = useState<BusinessFlow>(NEW_BUSINESS_FLOW);
  // Kept apart from flow.teamSize, because getStep takes a stored size as an answer and would
  // leave the question on the first click. Going back doesn't clear it, so the earlier choice is
  // still marked.
  const [highlightedSize, setHighlightedSize] = useState<TeamSize | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  // Merges into the latest flow, so several calls in one handler don't undo each other. The merge
  // is shallow: a list such as boards has to be passed whole.
  const change = (changes: Partial<BusinessFlow>) => setFlow((last) => ({ ...last, ...changes }));
  // The extras are spread last, so they would win over the workspace id if they had the same key.
  const track = (name: string, extras: object = {}) =>
    analytics?.track(name, { extra_str2: workspaceId, ...extras });
  // The callback reads the constant that is being declared here, so it must not be called before
  // this statement has finished.
  const invitations = useInvitations(workspaceId, () => void finish(invitations.invitedMembers), {
    isQuick: true,
  });

  // Derived on each render, so changing the flow is all it takes to switch the question.
  const step = getStep(flow);
  const { boards } = flow;
  // Undefined if no board has this index. The sections step then renders nothing.
  const customized = boards[flow.selectedBoardIndex];
  const hasConfirmedBoards = flow.boardsSelected;

  // No button leads to the first question, so its event is sent on mounting. It is sent again if
  // the analytics object or the workspace changes.
  useEffect(() => {
    analytics?.track('ob_team_size_shown', { extra_str2: workspaceId });
  }, [analytics, workspaceId]);

  async function finish(memberIds: readonly string[]): Promise<void> {
    // This flag alone makes getStep return the creation step, so the loader appears and Continue
    // is gone before the request starts.
    change({ usersInvited: true });
    // The block includes onFinish, so an error thrown by the parent's handler also ends in the
    // failure message.
    try {
      const created = await createBoards({
        spaceRecord: { id: workspaceId },
        data: createBoardsData(boards, memberIds, createId),
      });
      // Any other size, or none, gives false.
      const autoOpenCalendly = flow.teamSize === 'medium' || flow.teamSize === 'large';
      onFinish({ boards: created, autoOpenCalendly });
    } catch (error) {
      // Added before the capture, so that it is already recorded when the exception is reported.
      VelmoErrorReporter.addBreadcrumb({ level: 'error', category: 'onboarding/v5' });
      captureException(error);
      setHasFailed(true);
    }
  }

  function skipInvitations(): void {
    analytics?.track('ob_space_member_invites_skipped');
    // The boards are still created, just without further members. The promise can be left alone
    // because finish catches its own errors.
    void finish([]);
  }

  function goBack(): void {
    track('ob_ai_back_tapped', { extra_str1: step });
    // The back button is only rendered for steps that have an entry, so the empty fallback is
    // there for the type.
    change(BACK_CHANGES[step] ?? {});
  }

  // Looked up again for each text. Case counts: "bakery" finds nothing, so Continue stays disabled
  // until the text is a category as it is spelt in the list.
  const bundle = findBundle(flow.category);
  // Decides whether Continue is enabled. The organization step needs no check, because its first
  // suggestion is preselected when the category is confirmed.
  const canContinue: Record<BusinessStep, boolean> = {
    teamSize: highlightedSize !== null,
    businessCategory: bundle !== undefined,
    businessOrganization: true,
    boards: boards.length > 0,
    sections: boards.length > 0,
    invite: invitations.canSend && !invitations.errorMessage,
    creation: false,
  };

  const continueFrom: Record<BusinessStep, () => void> = {
    teamSize() {
      change({ teamSize: highlightedSize });
      track('ob_team_size_continue_tapped');
      track('ob_business_category_reached');
    },
    businessCategory() {
      // Narrows the type for the lines below. The disabled button already keeps this case away.
      if (!bundle) return;
      // Preselects the first way to organize the business. Confirming a category again therefore
      // replaces a way picked earlier.
      const organizationType = bundle.suggestions[0]?.workspaceOrganizationType ?? null;
      change({ suggestionBundle: bundle, organizationType });
      track('ob_manage_your_business_reached', { extra_double1: bundle.suggestions.length });
    },
    businessOrganization() {
      // All suggested boards start out selected, so the user removes what isn't wanted. Going back
      // and continuing again rebuilds the list with new ids, which discards earlier choices of
      // boards and sections.
      const choices = getSuggestedBoards(flow).map((suggestion) => chooseBoard(suggestion, createId()));
      change({ boards: choices, organizationTypeSelected: true });
      track('ob_manage_your_business_continue_tapped', { extra_str1: flow.organizationType ?? '' });
      track('ob_which_board_shown', { extra_double1: choices.length });
    },
    boards() {
      // Boards may have been removed since one was selected.
      change({ boardsSelected: true, selectedBoardIndex: 0 });
      const count = { extra_double1: boards.length };
      const titles = boards.map(({ boardSuggestion }) => boardSuggestion.boardTitle);
      track('ob_which_board_continue_tapped', { extra_str1: titles.join('::'), ...count });
      // The first board is the one shown next, since the index was just set to 0.
      track('ob_customize_board_shown', { extra_str1: boards[0]?.id, ...count });
    },
    sections() {
      // The chosen sections are already part of boards. The flag only lets getStep move on.
      change({ sectionsSelected: true });
      track('ob_customize_board_continue_tapped', { extra_double1: boards.length });
      analytics?.track('ob_space_member_invite_screen_showed');
    },
    invite: invitations.send,
    // Continue isn't rendered in this step, but the record type requires the entry.
    creation() {},
  };

  // The entries are functions that the tabs receive as render props, so building this record
  // renders no question yet.
  const content: Record<BusinessStep, () => ReactNode> = {
    teamSize: () => (
      <BusinessStepFrame title="What’s the size of your team?">
        <BusinessOptions
          options={(Object.keys(TEAM_SIZES) as TeamSize[]).map((size) => ({
            id: size,
            label: (
              <>
                {size === highlightedSize && <Check className="u-small-icon" aria-hidden />}
                {TEAM_SIZES[size]}
              </>
            ),
            isSelected: size === highlightedSize,
            // Picking another size replaces the highlighted one. The flow itself changes only on
            // Continue.
            onClick: () => {
              setHighlightedSize(size);
              track('ob_team_size_selected', { extra_str1: size });
            },
          }))}
        />
      </BusinessStepFrame>
    ),
    // Each change of the text is stored in the flow at once, even a partial word. The matching
    // bundle is stored only by Continue.
    businessCategory: () => (
      <BusinessStepFrame
        title="What’s your business category?"
        subtitle="Your workspace will be set up accordingly"
      >
        <CategoryPicker
          options={CATEGORY_OPTIONS}
          workspaceId={workspaceId}
          value={flow.category}
          onChange={(category) => change({ category })}
        />
      </BusinessStepFrame>
    ),
    businessOrganization: () => (
      <BusinessStepFrame
        title="How do you manage your business?"
        subtitle="💡 If you aren’t sure, start with the first one. You can change everything later"
      >
        <BusinessOptions
          options={(flow.suggestionBundle?.suggestions ?? []).map(({ workspaceOrganizationType: name }) => ({
            id: name,
            label: name,
            isSelected: name === flow.organizationType,
            // The name is both the key of the option and the stored answer, so names have to
            // differ within a bundle.
            onClick: () => {
              change({ organizationType: name });
              track('ob_manage_your_business_selected', { extra_str1: name });
            },
          }))}
        />
      </BusinessStepFrame>
    ),
    boards: () => (
      <BusinessStepFrame
        title="Got it. Which boards would you like to have?"
        subtitle="You can select multiple options and add more later if needed"
      >
        <BusinessOptions
          options={getSuggestedBoards(flow).map((suggestion) => {
            // Compares by reference. A chosen board keeps the suggestion it was made from, so
            // getSuggestedBoards has to return the same objects on each render, or selected boards
            // would look unselected.
            const isSelected = boards.some(({ boardSuggestion }) => boardSuggestion === suggestion);
            return {
              id: suggestion.boardTitle,
              label: `${suggestion.boardEmoji} ${suggestion.boardTitle}`,
              isSelected,
              onClick: () => {
                const event = isSelected ? 'ob_which_board_unselected' : 'ob_which_board_selected';
                track(event, { extra_str1: suggestion.boardTitle });
                // An added board goes to the end, and boards are created in this order. With A, B
                // and C selected, removing A and adding it again gives B, C, A. The new A has a
                // new id.
                change({
                  boards: isSelected
                    ? boards.filter(({ boardSuggestion }) => boardSuggestion !== suggestion)
                    : [...boards, chooseBoard(suggestion, createId())],
                });
              },
            };
          })}
        />
      </BusinessStepFrame>
    ),
    // Edits one board at a time, while Continue accepts the sections of all of them. The key on
    // BusinessOptions remounts the buttons when another board is picked, so the group is focused
    // anew. Picking a section keeps the id and so the buttons.
    sections: () =>
      customized && (
        <BusinessStepFrame
          title={
            <>
              How would you like to organize your{' '}
              <BoardSwitcher
                boards={boards}
                selected={customized}
                onOpen={() =>
                  track('ob_customize_board_switched_board_tapped', {
                    extra_str1: customized.id,
                    extra_double1: boards.length,
                  })
                }
                onSelect={(board) => {
                  // The lookup is by identity, which works because the menu is given this same
                  // array.
                  change({ selectedBoardIndex: boards.indexOf(board) });
                  track('ob_customize_board_selected_board_tapped', {
                    extra_str1: board.id,
                    extra_double1: boards.length,
                  });
                }}
              />
              ?
            </>
          }
        >
          <BusinessOptions
            key={customized.id}
            options={customized.boardSuggestion.organizationTypes.map((type) => ({
              id: type.boardOrganizationType,
              label: type.boardOrganizationType,
              isSelected: type === customized.selectedOrganizationType,
              onClick: () => {
                track('ob_customize_board_section_tapped', {
                  extra_str1: customized.id,
                  extra_str3: type.boardOrganizationType,
                });
                const changed = { ...customized, selectedOrganizationType: type };
                // Copies the list with one entry replaced, since state must not be mutated. With
                // index 1 of three boards, only the second object is new.
                change({ boards: boards.with(flow.selectedBoardIndex, changed) });
              },
            }))}
          />
        </BusinessStepFrame>
      ),
    // There is one way to skip at a time: "Maybe later" below the field if skipping is allowed, or
    // else the close button above, in which case Invite shows its link button.
    invite: () => (
      <BusinessStepFrame
        title={
          allowSkipInvite ? 'Invite your team to start collaborating' : 'Perfect! Now let’s invite your team'
        }
      >
        <Invite
          workspaceId={workspaceId}
          values={invitations.emails}
          onChange={invitations.setEmails}
          onTextFieldChange={invitations.setText}
          errorMessage={invitations.errorMessage}
          bottomButtonOverride={
            allowSkipInvite && (
              <OnboardingTextButton disabled={invitations.isSending} onClick={skipInvitations}>
                Maybe later
              </OnboardingTextButton>
            )
          }
        />
      </BusinessStepFrame>
    ),
    // Success leaves through onFinish, so this step shows only the waiting and the failed state.
    creation: () => (
      <div className="OnboardingAI__creation" role="status">
        {hasFailed ? (
          'Something went wrong'
        ) : (
          <>
            <AppLoader />
            Finalizing your setup...
          </>
        )}
      </div>
    ),
  };

  return (
    <div className="OnboardingAI">
      <BusinessPreview boards={boards} shownBoard={hasConfirmedBoards ? customized : undefined} />
      <div className="OnboardingAI__panel">
        <div className="OnboardingAI__tools">
          {BACK_CHANGES[step] && (
            <IconButton
              aria-label={formatMessage('_.buttons.back')}
              disabled={invitations.isSending}
              onClick={goBack}
            >
              <ArrowLeft className="rtl-mirror-icon" aria-hidden />
            </IconButton>
          )}
          {step === 'invite' && !allowSkipInvite && (
            <CloseButton
              className="OnboardingAI__close"
              disabled={invitations.isSending}
              onClick={skipInvitations}
            />
          )}
        </div>
        <TabsReplacerContainer active={step} isFullHeight>
          {(Object.keys(content) as BusinessStep[]).map((name) => (
            <TabsTab key={name} label={name} render={content[name]} />
          ))}
        </TabsReplacerContainer>
        {step !== 'creation' && (
          <ConfirmDialogButton
            className="OnboardingAI__continue"
            size="large"
            theme="primary"
            disabled={!canContinue[step]}
            loading={invitations.isSending}
            onClick={() => {
              // The button stays in place between steps, so the second click of a double click
              // would land on the next question's Continue.
              ignoreDoubleClick();
              continueFrom[step]();
            }}
          >
            {formatMessage('_.buttons.continue')}
          </ConfirmDialogButton>
        )}
      </div>
    </div>
  );
}

interface BoardSwitcherProps {
  boards: readonly BoardChoice[];
  selected: BoardChoice;
  onOpen: () => void;
  /**
   * Has to receive an object from boards and not a copy, because the caller finds its index by
   * identity.
   */
  onSelect: (board: BoardChoice) => void;
}

/** Names the board whose sections are chosen. If there are several, it opens a menu of them. */
function BoardSwitcher({ boards, selected, onOpen, onSelect }: BoardSwitcherProps) {
  const menu = useContextMenu({ enabled: false, onOpen, position: 'bottom' });
  const getLabel = ({ boardSuggestion: { boardEmoji, boardTitle } }: BoardChoice) =>
    `${boardEmoji} ${boardTitle}`;
  // Stands after the hook, as hooks must run on every render. With a single board there is nothing
  // to switch to, so its name is plain text in the question.
  if (boards.length === 1) return getLabel(selected);
  return (
    <>
      <BareButton
        className="OnboardingAI__switcher"
        aria-haspopup="menu"
        aria-expanded={menu.isOpen}
        onClickNative={menu.open}
      >
        {getLabel(selected)}
        <ChevronDown className="u-small-icon" aria-hidden />
      </BareButton>
      {menu.renderMenu(
        boards.map((board) => (
          <DropdownMenu.Item
            key={board.id}
            selected={board === selected}
            onClick={() => {
              onSelect(board);
              menu.close();
            }}
          >
            {getLabel(board)}
          </DropdownMenu.Item>
        )),
      )}
    </>
  );
}
