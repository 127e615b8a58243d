/** A member of a workspace or a board. */
export interface Member<Level> {
  readonly publicUserId: string;
  readonly email: string;
  readonly name?: string | null;
  readonly profilePicture?: string | null;
  readonly permissionLevel: Level;
  readonly creationDate?: number;
}
