/*
 * Writes a short set of comments on cards of the demo boards and gives each an age. The table in
 * `seedConversations` holds the age, the card, the author and the parts of a comment; the loop
 * finds the card, turns the parts into content and adds them as the author. Mentions are kept
 * apart from text so that they become user items.
 */
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { type ActivityItem, userItem } from '../updates/ActivityItem';
import { addComment } from '../updates/addComment';
import type { DemoAccount } from './DemoAccount';

const HOUR = 3_600_000;

/**
 * Lets the colleagues comment on cards, which also notifies the demo user. Each comment is a write of its
 * own, made by its author, so this must run after the other seeds have been saved.
 */
export function seedConversations({ service, workSpace }: Pick<DemoAccount, 'service' | 'workSpace'>): void {
  const [nora = '', ilse = '', tomasz = '', sora = ''] = workSpace.memberIds;
  const comments: readonly [
    hoursAgo: number,
    card: string,
    author: string,
    ...parts: (string | { mention: string })[],
  ][] = [
    [74, 'Glaze tests', tomasz, 'Kiln 1 is yours from Thursday noon.'],
    [27, 'Glaze tests', sora, 'The celadon came out grey on the first tile. Too thin, or too much air?'],
    [26, 'Glaze tests', ilse, 'Too thin. ', { mention: sora }, ' try three dips and leave it a day to dry.'],
    [22, 'Glaze tests', nora, 'I need the winner by Sunday, when the catalogue goes to print.'],
    [50, 'Lidded jar', ilse, 'I can grind the gallery down, but not before it is bone dry.'],
    [3, 'Load the second bisque firing', tomasz, 'The bottom shelf is cracked. Use the spare from the shed.'],
    [
      0.5,
      'Choose the cover photograph',
      sora,
      { mention: nora },
      ' the second one, with the crack in the light?',
    ],
  ];
  for (const [hoursAgo, cardName, user, ...parts] of comments) {
    service.records.write({ user, session: 0, device: 0 }, (changes) => {
      // A comment with a mention in the middle becomes three items: text, user, text. The spaces
      // around the name belong to the text parts.
      const content = parts.map(
        (part): ActivityItem =>
          typeof part === 'string' ? { type: 'text', text: part } : userItem(changes, part.mention),
      );
      addComment(service.updates, changes, findCard(changes, workSpace.id, cardName), content);
      // The age goes in as milliseconds: 0.5 hours is 1,800,000. This comes after `addComment`,
      // since there is nothing to backdate before it.
      service.updates.backdate(changes.time, hoursAgo * HOUR);
    });
  }
}

/**
 * Takes the first card in the space whose name begins with `nameStart`, so the start has to be
 * distinct across the boards. A missing card throws, which ends the seeding at that comment.
 */
function findCard(changes: RecordChanges, spaceId: string, nameStart: string): StoredRecord {
  const card = changes
    .childrenOf(changes.get('space', spaceId), 'board')
    .flatMap((board) => changes.inScope(board.key, 'card'))
    .find(({ data }) => String(data.name).startsWith(nameStart));
  if (!card) throw new Error(`The demo has no card named "${nameStart}"`);
  return card;
}
