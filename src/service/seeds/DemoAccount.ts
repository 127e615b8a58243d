import { createMember, type Members } from '../boards/members';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';

export interface DemoSpace {
  readonly id: string;
  /** The demo user comes first. */
  readonly memberIds: readonly string[];
}

/** What every seed receives. A seed finds the records of earlier seeds through `changes`. */
export interface DemoAccount {
  readonly service: Service;
  readonly changes: RecordChanges;
  readonly userId: string;
  readonly workSpace: DemoSpace;
  readonly familySpace: DemoSpace;
}

/** The first user gets `firstLevel`; the others are plain members. */
export function createMembers(
  changes: RecordChanges,
  userIds: readonly string[],
  firstLevel = 'ADMIN',
): Members {
  return Object.fromEntries(
    userIds.map((id, index) => [id, createMember(changes, id, index === 0 ? firstLevel : 'MEMBER')]),
  );
}
