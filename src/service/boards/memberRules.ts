/*
 * Registers listeners that treat `members` as the source and derive from it the access grants, the
 * users' workspace lists and the owners of cards. `updateAccess` compares the members before and
 * after a change, and its callers act on who joined and who left. Changes cascade: leaving a
 * workspace removes the user from its boards, and the board rule then unassigns them from cards.
 * In the other direction, a changed user profile is copied into the memberships.
 */
import { isEqual } from 'es-toolkit';
import { keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { changeOwners } from './changeOwners';
import type { FormerMembers } from './FormerMembers';
import { type Members, membershipsOf, membersOf, removeMembers, withoutStrangers } from './members';

/** Keeps access grants and derived fields in step with the `members` of each workspace and board. */
export function addMemberRules({ records, formerMembers }: Service): void {
  records.onChange('space', (changes, space, before) => {
    const { joined, left } = updateAccess(changes, space, before, formerMembers);
    for (const user of joined) changeSpaces(changes, user, (spaces) => [...spaces, space.id]);
    for (const user of left) {
      changeSpaces(changes, user, (spaces) => spaces.filter((id) => id !== space.id));
      leaveBoards(changes, space, user);
    }
  });
  for (const kind of ['board', 'groceryBoard'] as const) {
    records.onChange(kind, (changes, board, before) => {
      const { joined, left } = updateAccess(changes, board, before, formerMembers);
      // A new board has no earlier status, so creating it doesn't count as a change of status.
      const hasStatusChanged = before.status !== undefined && before.status !== board.data.status;
      // Archiving a board of A and B affects both, while adding C to it affects only C.
      const affected = hasStatusChanged ? Object.keys(membersOf(board.data)) : joined;
      // Resend the workspace to these users, because it lists the boards that its recipient belongs to.
      const space = changes.find('space', board.data.spaceId);
      for (const user of new Set([...affected, ...left])) if (space) changes.setPersonal(user, space);
      for (const user of joined) resendMyDayEntries(changes, board, user);
      // Unassign former members from the cards that they can no longer see.
      if (left.length > 0)
        changeOwners(changes, board, (owners) => owners.filter((owner) => !left.includes(owner)));
    });
  }
  for (const kind of ['card', 'checklistItem'] as const) records.onChange(kind, removeFormerOwners);
  records.onChange('user', updateProfiles);
}

function removeFormerOwners(changes: RecordChanges, record: StoredRecord, before: RecordData): void {
  const owners = record.data.owners as readonly string[] | null;
  // Compares by reference, so edits that leave the owners alone end here. A new array is filtered
  // even if its contents are equal.
  if (!owners?.length || owners === before.owners) return;
  // The scope of a card or checklist item is its board. If that can't be found, no owner remains.
  changes.set(record, { owners: withoutStrangers(owners, changes.findByKey(record.scope)) });
}

function updateAccess(
  changes: RecordChanges,
  record: StoredRecord,
  before: RecordData,
  formerMembers: FormerMembers,
) {
  // A new record has no earlier members, so everyone in it counts as joined.
  const old: Members = membersOf(before);
  const members = membersOf(record.data);
  for (const [user, { permissionLevel }] of Object.entries(members)) {
    // Covers new members and changed levels. If B rises from MEMBER to ADMIN while C joins, both
    // get a grant, but only C is reported as joined.
    if (old[user]?.permissionLevel !== permissionLevel) changes.grant(user, record.key, permissionLevel);
  }
  const left = Object.values(old).filter(({ publicUserId }) => !members[publicUserId]);
  for (const member of left) {
    changes.revoke(member.publicUserId, record.key);
    // Keeps the old membership, which `inviteToSpace` can draw on when the person returns without
    // a chosen level.
    formerMembers.remember(record, member);
  }
  return {
    joined: Object.keys(members).filter((user) => !old[user]),
    left: left.map(({ publicUserId }) => publicUserId),
  };
}

/** Clients drop a card's My Day entries together with the card when their user leaves its board. */
function resendMyDayEntries(changes: RecordChanges, board: StoredRecord, user: string): void {
  for (const entry of changes.inScope(keyOf('user', user), 'myDayEntry')) {
    if (changes.find('card', entry.data.referencedObjectId)?.scope === board.key) changes.touch(entry);
  }
}

function changeSpaces(
  changes: RecordChanges,
  user: string,
  change: (spaces: readonly unknown[]) => readonly unknown[],
): void {
  // Someone invited by e-mail has no user record until they create an account, so there is no list
  // to update yet.
  const record = changes.find('user', user);
  if (record) changes.set(record, { currentUserSpaces: change(record.data.currentUserSpaces as unknown[]) });
}

/** Includes archived boards, because they could be restored later. */
function leaveBoards(changes: RecordChanges, space: StoredRecord, user: string): void {
  for (const board of membershipsOf(changes, user)) {
    if (board.data.spaceId === space.id) removeMembers(changes, board, [user]);
  }
}

function updateProfiles(changes: RecordChanges, { id, data }: StoredRecord, before: RecordData): void {
  const profile = { name: data.name, profilePicture: data.profilePicture, email: data.email };
  // This rule also runs when other fields change, such as `currentUserSpaces` above. Stopping here
  // avoids rewriting every membership each time.
  if (isEqual(profile, { name: before.name, profilePicture: before.profilePicture, email: before.email }))
    return;
  for (const record of membershipsOf(changes, id)) {
    const members = membersOf(record.data);
    // Only the profile fields are replaced. The permission level and creation date stay, so
    // `updateAccess` finds nothing to grant or revoke.
    changes.set(record, { members: { ...members, [id]: { ...members[id], ...profile } } });
  }
}
