interface LevelEntry<Level> {
  readonly memberPuid: string;
  readonly permission: Level;
}

/** Turns levels by public user id into what the service takes. */
export function createMemberLevels<Level>(levels: ReadonlyMap<string, Level>): LevelEntry<Level>[] {
  return Array.from(levels, ([memberPuid, permission]) => ({ memberPuid, permission }));
}

export function createMemberIds(publicUserIds: Iterable<string>): { readonly memberPuid: string }[] {
  return Array.from(publicUserIds, (memberPuid) => ({ memberPuid }));
}
