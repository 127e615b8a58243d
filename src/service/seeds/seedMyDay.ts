import { randomUUID } from 'node:crypto';
import { addDays } from 'date-fns';
import { withPositions } from '../boards/fillBoard';
import { MyDayEntryStatus, MyDayObjectType, MyDayVisibility } from '../kinds/enums';
import { keyOf } from '../kinds/RecordKind';
import type { DemoAccount } from './DemoAccount';

interface DemoEntry {
  /** The title of a task or the name of a card. */
  readonly title: string;
  readonly visibilityStatus?: MyDayVisibility;
  readonly status?: MyDayEntryStatus;
}

const UNFINISHED = MyDayVisibility.AUTO_DISMISSED;

const DEMO_ENTRIES: readonly DemoEntry[] = [
  { title: 'Morning pages before the phone', visibilityStatus: MyDayVisibility.PINNED },
  { title: 'Load the second bisque firing' },
  { title: 'Book the boiler service' },
  { title: 'Measure the landing for the new shelf' },
  { title: 'Return the ladder to Tomasz' },
  { title: 'Water the ferns', status: MyDayEntryStatus.CHECKED },
  { title: 'Answer Aunt Marit’s letter', visibilityStatus: UNFINISHED },
  { title: 'Find the receipt for the camera', visibilityStatus: UNFINISHED },
  { title: 'Test a thinner foot ring', visibilityStatus: UNFINISHED },
];

/** Plans the user's day, and leaves some entries unfinished from yesterday, which are then suggested. */
export function seedMyDay({ changes, userId, workSpace }: DemoAccount): void {
  const scope = keyOf('user', userId);
  const tasks = changes.inScope(scope, 'task');
  const cards = changes
    .childrenOf(changes.get('space', workSpace.id), 'board')
    .flatMap((board) => changes.inScope(board.key, 'card'));
  for (const { title, ...entry } of withPositions(DEMO_ENTRIES)) {
    const task = tasks.find(({ data }) => data.title === title);
    const object = task ?? cards.find(({ data }) => data.name === title);
    if (!object) throw new Error(`seedMyDay(): no task or card is called "${title}"`);
    changes.create('myDayEntry', randomUUID(), scope, {
      ...entry,
      referencedObjectId: object.id,
      referencedObjectType: task ? MyDayObjectType.TASK : MyDayObjectType.CARD,
      date: addDays(changes.time, entry.visibilityStatus === UNFINISHED ? -1 : 0).getTime(),
    });
  }
}
