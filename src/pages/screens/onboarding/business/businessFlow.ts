/*
 * Keeps the user's confirmed answers in one read-only record and derives the rest from it: the
 * step to show, the boards to suggest and the data for creating them. A category leads through
 * findBundle to a bundle, and the bundle together with an organization type leads to the suggested
 * boards. chooseBoard turns a suggestion into a choice, which createBoardsData finally converts.
 * No step is stored, so going back means resetting the fields that let getStep pass the previous
 * step.
 */
import { uniq } from 'es-toolkit';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import { addPositions } from '../../../data/updates/addPositions';
import {
  type BoardOrganization,
  type BoardSuggestion,
  SUGGESTION_BUNDLES,
  type SuggestionBundle,
} from './businessSuggestions';

export const TEAM_SIZES = {
  just_me: 'Just me',
  small: '2-10',
  medium: '10-50',
  large: '50+',
} as const;

export type TeamSize = keyof typeof TEAM_SIZES;

export interface BoardChoice {
  /** Also the ID of the board that is created. */
  readonly id: string;
  readonly boardSuggestion: BoardSuggestion;
  readonly selectedOrganizationType: BoardOrganization;
}

/** What the user has confirmed so far. It determines the step that is shown. */
export interface BusinessFlow {
  readonly teamSize: TeamSize | null;
  readonly category: string;
  /**
   * A bundle moves getStep past the category. The category text alone does not.
   */
  readonly suggestionBundle: SuggestionBundle | null;
  /**
   * Selects the suggested boards, but getStep looks only at the flag below, so a type can be set
   * while its step is still shown.
   */
  readonly organizationType: string | null;
  readonly organizationTypeSelected: boolean;
  readonly boardsSelected: boolean;
  /**
   * Going back from "boards" empties this list, while going back from "sections" keeps it.
   */
  readonly boards: readonly BoardChoice[];
  readonly selectedBoardIndex: number;
  readonly sectionsSelected: boolean;
  readonly usersInvited: boolean;
}

export const NEW_BUSINESS_FLOW: BusinessFlow = {
  teamSize: null,
  category: '',
  suggestionBundle: null,
  organizationType: null,
  organizationTypeSelected: false,
  boardsSelected: false,
  boards: [],
  selectedBoardIndex: 0,
  sectionsSelected: false,
  usersInvited: false,
};

/** The names are also sent in usage events. */
export type BusinessStep =
  'teamSize' | 'businessCategory' | 'businessOrganization' | 'boards' | 'sections' | 'invite' | 'creation';

/**
 * The latest confirmation wins, so the order of the checks matters. With a team size and a bundle
 * but no flags set, the first four checks fail and the result is "businessOrganization".
 */
export function getStep(flow: BusinessFlow): BusinessStep {
  if (flow.usersInvited) return 'creation';
  if (flow.sectionsSelected) return 'invite';
  if (flow.boardsSelected) return 'sections';
  if (flow.organizationTypeSelected) return 'boards';
  if (flow.suggestionBundle) return 'businessOrganization';
  return flow.teamSize ? 'businessCategory' : 'teamSize';
}

/** What the back button changes at each step that has one. */
export const BACK_CHANGES: Partial<Record<BusinessStep, Partial<BusinessFlow>>> = {
  businessCategory: { teamSize: null },
  businessOrganization: { suggestionBundle: null },
  boards: { boards: [], organizationTypeSelected: false },
  sections: { boardsSelected: false },
  invite: { sectionsSelected: false },
};

export const CATEGORY_OPTIONS = uniq(SUGGESTION_BUNDLES.flatMap(({ titles }) => titles));

/**
 * Compares the exact title, including case: "Bakery" is found, "bakery" gives undefined.
 */
export function findBundle(category: string): SuggestionBundle | undefined {
  return SUGGESTION_BUNDLES.find(({ titles }) => titles.includes(category));
}

/** Returns the boards of the chosen way to organise the workspace. */
export function getSuggestedBoards({
  suggestionBundle,
  organizationType,
}: BusinessFlow): readonly BoardSuggestion[] {
  // A missing bundle, a null type and a type that no suggestion has all end in the empty list.
  const suggestion = suggestionBundle?.suggestions.find(
    ({ workspaceOrganizationType }) => workspaceOrganizationType === organizationType,
  );
  return suggestion?.boards ?? [];
}

/**
 * The first organization type is the default. The tuple type of the list guarantees that there is
 * one.
 */
export function chooseBoard(boardSuggestion: BoardSuggestion, id: string): BoardChoice {
  return { id, boardSuggestion, selectedOrganizationType: boardSuggestion.organizationTypes[0] };
}

/** Returns the chosen boards with their sections in the form in which the service expects them. */
export function createBoardsData(
  choices: readonly BoardChoice[],
  memberIds: readonly string[],
  createId: () => string,
) {
  const members = memberIds.map((memberPuid) => ({ memberPuid, permission: BoardPermissionLevel.MEMBER }));
  // Positions are added at two levels: to the sections within each board and to the boards
  // themselves. Each section refers to its board by the ID of the choice, so createId is called
  // for sections only.
  return addPositions(
    choices.map(({ id, boardSuggestion, selectedOrganizationType }) => ({
      id,
      name: boardSuggestion.boardTitle,
      emoji: boardSuggestion.boardEmoji,
      members,
      sections: addPositions(
        selectedOrganizationType.sections.map((name) => ({ id: createId(), boardId: id, name })),
      ),
    })),
  );
}
