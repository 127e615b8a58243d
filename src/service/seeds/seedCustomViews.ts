import { randomUUID } from 'node:crypto';
import { withPositions } from '../boards/fillBoard';
import { keyOf } from '../kinds/RecordKind';
import type { DemoAccount } from './DemoAccount';

const HOUR = 3_600_000;

const DEMO_VIEWS = [
  { name: 'Who does what', metadata: { type: 'PEOPLE' } },
  {
    name: 'Finished lately',
    metadata: { type: 'COMPLETED_TASKS', taskGrouping: { period: 'month', predicate: 'time' } },
  },
  {
    name: 'Hours at the kiln',
    metadata: { type: 'TIME_TRACKING', timeTracker: { period: 'six-months', predicate: 'PEOPLE' } },
  },
];

/** Adds views across the boards of the workspace, and the time that its members have tracked on some cards. */
export function seedCustomViews({ service, changes, userId, workSpace }: DemoAccount): void {
  const boards = changes.childrenOf(changes.get('space', workSpace.id), 'board');
  const boardsIds = boards.map(({ id }) => id);
  for (const { name, position, metadata } of withPositions(DEMO_VIEWS)) {
    changes.create('userCustomView', randomUUID(), keyOf('user', userId), {
      spaceId: workSpace.id,
      name,
      position,
      metadata: { ...metadata, boardsIds, sectionsIds: [] },
    });
  }
  boards
    .flatMap((board) => changes.inScope(board.key, 'card'))
    .forEach((card, index) => {
      for (const owner of card.data.owners as readonly string[]) {
        const start = changes.time - ((index % 20) + 1) * 24 * HOUR;
        service.timeLog.add(card, owner, start, start + (0.4 + (index % 5) * 0.7) * HOUR);
      }
    });
}
