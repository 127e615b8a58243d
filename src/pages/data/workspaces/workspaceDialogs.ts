import { atom, useSetAtom } from 'jotai';
import type { MessageId } from '../../../i18n/MessageId';

export interface WorkspaceCreationRequest {
  /** The place that opened the wizard, for analytics. */
  readonly source: string;
  /** Lists the advantages of a workspace above the field for its name. */
  readonly showsAdvantages?: boolean;
  /** Replaces the heading of the choice between a team and a family. */
  readonly choiceModalHeading?: MessageId;
}

export interface WorkspaceManagementRequest {
  /** Defaults to the workspace of the open board, and then to the first one that the user administers. */
  readonly spaceId?: string;
  /** Focuses the field for invitations instead of the search for members. */
  readonly isInviting?: boolean;
}

// `WorkspaceDialogs` shows each dialog while its atom holds a request.
export const workspaceCreationAtom = atom<WorkspaceCreationRequest | null>(null);
export const workspaceManagementAtom = atom<WorkspaceManagementRequest | null>(null);

export function useOpenWorkspaceCreation(): (request: WorkspaceCreationRequest) => void {
  return useSetAtom(workspaceCreationAtom);
}

export function useOpenWorkspaceManagement(): (request: WorkspaceManagementRequest) => void {
  return useSetAtom(workspaceManagementAtom);
}
