interface LevelEntry<Level> {
  readonly memberPuid: string;
  readonly permission: Level;
}

/** Converts permission levels keyed by public user ID into the list that the service expects. */
export function createMemberLevels<Level>(levels: ReadonlyMap<string, Level>): LevelEntry<Level>[] {
  return Array.from(levels, ([memberPuid, permission]) => ({ memberPuid, permission }));
}

export function createMemberIds(publicUserIds: Iterable<string>): { readonly memberPuid: string }[] {
  return Array.from(publicUserIds, (memberPuid) => ({ memberPuid }));
}
