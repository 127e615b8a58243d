/*
 * Builds the two spaces of a demo account and runs the seeds that fill them and the user's own
 * data. The spaces and the records of `DEMO_SEEDS` are made in a single write, through one shared
 * `changes`, so later seeds can refer to what earlier ones created. Conversations and automations
 * follow once that write has returned, because they open writes of their own and look up the saved
 * boards.
 */
import { randomUUID } from 'node:crypto';
import { createAccount } from '../accounts/createAccount';
import { findUser } from '../accounts/findUser';
import { keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { createMembers, type DemoAccount, type DemoSpace } from './DemoAccount';
import { seedAutomations } from './seedAutomations';
import { seedBoards } from './seedBoards';
import { seedCalendars } from './seedCalendars';
import { seedConversations } from './seedConversations';
import { seedCustomViews } from './seedCustomViews';
import { seedForms } from './seedForms';
import { seedGroceries } from './seedGroceries';
import { seedLists } from './seedLists';
import { seedMyDay } from './seedMyDay';

const DEMO_SEEDS: readonly ((account: DemoAccount) => void)[] = [
  // The seeds run in this order, so list a seed after those whose records it refers to.
  seedLists,
  seedBoards,
  seedForms,
  seedGroceries,
  seedMyDay,
  seedCustomViews,
  seedCalendars,
];

/**
 * The order matters: these ids follow the user's in the work space, where other seeds pick members
 * by index, and the first colleague also joins the family space.
 */
const COLLEAGUES = [
  { email: 'ilse@example.com', name: 'Ilse Maertens' },
  { email: 'tomasz@example.com', name: 'Tomasz Krol' },
  { email: 'sora@example.com', name: 'Sora Okafor' },
];

/** Fills a new account with the kind of data that a user has after a few weeks. */
export function fillDemoAccount(service: Service, userId: string): void {
  const { records, database } = service;
  const workSpace = records.write(null, (changes) => {
    // The colleagues are looked up by email first, so a second demo account shares them instead of
    // creating them twice.
    const colleagueIds = COLLEAGUES.map(
      (colleague) => findUser(database, colleague.email) ?? createAccount(service, changes, colleague),
    );
    const workSpace = createSpace(changes, 'Kiln & Daughters', 'WORK', [userId, ...colleagueIds]);
    const familySpace = createSpace(changes, 'Lindqvist family', 'FAMILY', [
      userId,
      ...colleagueIds.slice(0, 1),
    ]);
    for (const seed of DEMO_SEEDS) seed({ service, changes, userId, workSpace, familySpace });
    return workSpace;
  });
  seedConversations({ service, workSpace });
  seedAutomations({ service, workSpace });
}

function createSpace(
  changes: RecordChanges,
  name: string,
  spaceType: string,
  memberIds: readonly string[],
): DemoSpace {
  const id = randomUUID();
  const members = createMembers(changes, memberIds);
  changes.create('space', id, keyOf('space', id), { name, spaceType, members });
  // The ids keep the order of the call, with the user first, which the seeds rely on when they
  // take members apart.
  return { id, memberIds };
}
