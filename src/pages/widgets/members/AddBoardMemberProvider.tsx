import { createContext, type ReactNode } from 'react';
import type { Person } from './memberSearch';

export interface AddBoardMemberOptions {
  spaceId: string;
  boardPermissions: { readonly canAddMemberToBoard: boolean };
  onAddBoardMember(member: Person): Promise<unknown>;
  /** Asks the workspace's admins to invite the address. */
  onInviteWorkspaceMember(email: string): Promise<unknown>;
}

export const AddBoardMemberCtx = createContext<AddBoardMemberOptions | null>(null);

/** Tells the member pickers below it how to add a person. For a stored board, use `BoardMembershipProvider`. */
export function AddBoardMemberProvider({
  children,
  ...options
}: AddBoardMemberOptions & { children?: ReactNode }) {
  return <AddBoardMemberCtx value={options}>{children}</AddBoardMemberCtx>;
}
