import { subDays } from 'date-fns';
import { createMember, type Members } from '../boards/members';
import type { Service } from '../Service';
import { NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';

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

/** Makes it look as if the field's last change was made some days ago. */
export function backdate(changes: RecordChanges, record: StoredRecord, field: string, days: number): void {
  const time = subDays(changes.time, days).getTime();
  record.data[`${field}UpdateTime`] = time;
  record.stamps[field] = [time, NO_DEVICE];
  changes.touch(record);
}

/** Stores a text file and returns the fields of its attachment. */
export function storeText({ files, origin }: Service, displayName: string, text: string) {
  const mimeType = 'text/plain';
  const key = files.reserve(displayName, mimeType);
  files.write(key, text);
  return { displayName, mimeType, fileSize: Buffer.byteLength(text), url: `${origin}/files/${key}` };
}
