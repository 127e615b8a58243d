/*
 * Creates the demo boards of the work space with their sections, cards, tags and attachments, and
 * puts some of them in the archive. `createDemoBoards` describes the boards as data, with dates
 * from `toDate` and owners from the space's members, and `seedBoards` saves that description.
 * `fillBoard` makes the content; the archived statuses and the files are added afterwards to the
 * records found by name. Names therefore link the parts of a description, and `seedAutomations`
 * and `seedConversations` look up some of the same names later.
 */
import { randomUUID } from 'node:crypto';
import { addDays, format } from 'date-fns';
import { type BoardContent, type CardContent, fillBoard, withPositions } from '../boards/fillBoard';
import { BoardStatus, BoardView, CardStatus, SectionStatus } from '../kinds/enums';
import { keyOf } from '../kinds/RecordKind';
import { backdate, createMembers, type DemoAccount, storeText } from './DemoAccount';

/**
 * Handles one board at a time: the board record comes first, since its key is the scope of
 * everything on it, then the content, then what is added to existing cards and sections. The
 * records go into the caller's `changes`, so they belong to the same write as those of the other
 * seeds run with it.
 */
export function seedBoards({ service, changes, workSpace }: DemoAccount): void {
  // Counts from the time of the write, so the dates agree with each other, and formats in the
  // machine's time zone without a time of day. On 30 March 2025, `toDate(2)` gives `2025-04-01`
  // and `toDate(-2)` gives `2025-03-28`.
  const toDate = (offset: number) => format(addDays(changes.time, offset), 'yyyy-MM-dd');
  // The fields named here steer the seeding and are kept out of the board record. What remains in
  // `board` is stored: the name, the emoji, the preferred view and the position from
  // `withPositions`. A new field of `DemoBoard` would be stored too unless it is named here.
  for (const {
    content,
    isArchived,
    archivedCards = [],
    archivedSection,
    files = {},
    ...board
  } of withPositions(createDemoBoards(toDate, workSpace.memberIds))) {
    const id = randomUUID();
    const values = { ...board, spaceId: workSpace.id, members: createMembers(changes, workSpace.memberIds) };
    const record = changes.create('board', id, keyOf('board', id), values);
    fillBoard(changes, record, content);
    const cards = changes.inScope(record.key, 'card');
    for (const card of cards) {
      const name = String(card.data.name);
      // The index in `archivedCards` says both whether the card is archived (-1 means it isn't)
      // and how long ago it was completed. A name that matches no card is passed over without an
      // error, so change both places when renaming one; two cards of the same name would both be
      // archived.
      const index = archivedCards.indexOf(name);
      if (index >= 0) {
        changes.set(card, { status: CardStatus.ARCHIVED });
        // Gives the completions different ages, with the first name the most recent: the four
        // archived cards of the first board get 3, 8, 13 and 18.
        backdate(changes, card, 'isChecked', 3 + 5 * index);
      }
      // A card without an entry in `files` gets an empty object here, so the loop does nothing for
      // it.
      for (const [fileName, text] of Object.entries(files[name] ?? {})) {
        const file = storeText(service, fileName, text);
        // The attachment lives in the scope of the board and points to its card by id. The file is
        // stored first, since the record includes what `storeText` returns.
        changes.create('cardAttachment', randomUUID(), record.key, { ...file, cardId: card.id });
      }
    }
    // For a board without `archivedSection` this compares with `undefined`, which matches no
    // section, so nothing is archived. Archiving the section doesn't set the status of its cards,
    // which is why they have to be listed in `archivedCards` as well.
    const section = changes.inScope(record.key, 'section').find(({ data }) => data.name === archivedSection);
    if (section) changes.set(section, { status: SectionStatus.ARCHIVED });
    // An archived board is filled like the others and changes its status at the end, so it has
    // sections and cards too.
    if (isArchived) changes.set(record, { status: BoardStatus.ARCHIVED });
  }
}

/**
 * One board as `seedBoards` reads it. The optional fields describe changes made after `content`
 * has been created, and some refer to cards and sections in it by name; the compiler can't check
 * those names.
 */
interface DemoBoard {
  readonly name: string;
  readonly emoji: string;
  readonly webPreferredView: BoardView;
  readonly isArchived?: boolean;
  /** The names of completed cards in `content` that have been archived, the latest first. */
  readonly archivedCards?: readonly string[];
  /** The name of a section in `content` that has been archived. Its cards must be in `archivedCards`. */
  readonly archivedSection?: string;
  /** The attached text files of cards, keyed by the card's name and the file's. */
  readonly files?: Readonly<Record<string, Readonly<Record<string, string>>>>;
  /**
   * Owners in it are user ids, while cards give their tags and custom fields by the names that the
   * same content declares.
   */
  readonly content: BoardContent;
}

/** `day` returns the ISO date that is `offset` days from today. */
function createDemoBoards(
  day: (offset: number) => string,
  memberIds: readonly string[],
): readonly DemoBoard[] {
  // Depends on the order of the space's members: the user first, then the colleagues as listed in
  // `COLLEAGUES`. Changing that order gives the cards to other owners without any error.
  const [nora = '', ilse = '', tomasz = '', sora = ''] = memberIds;
  // Returns a part of a card to be spread into one: `order('Town library', 65)` adds that customer
  // and a price of 65 in EUR. The keys must be names of custom fields of the board. Orders
  // declares both, whereas Spring collection has a price but no customer, so its cards write their
  // values out.
  const order = (customer: string, amount: number): Pick<CardContent, 'customFieldValues'> => ({
    customFieldValues: { Customer: { text: customer }, Price: { currency: 'EUR', amount } },
  });
  // Shorthand for cards that have nothing but a name; use a full object as soon as one needs an
  // owner, a date or a tag.
  const namedCards = (...names: readonly string[]): CardContent[] => names.map((name) => ({ name }));
  // The boards get their positions in this order. Spring collection must keep its name, its
  // sections Shape and Photos and its tags catalogue and rework, which `seedAutomations` looks up,
  // and the beginnings of the card names that `seedConversations` searches for, such as Glaze
  // tests and Lidded jar. Those seeds throw when a name is missing. Dates lie on both sides of
  // today, so there are overdue, current and coming cards: `day(-2)` for the lidded jar, `day(0)`
  // for the bisque firing and `day(9)` for the thermocouple.
  return [
    {
      name: 'Spring collection',
      emoji: '🏺',
      webPreferredView: BoardView.KANBAN,
      archivedCards: [
        'Order the spring glazes',
        'Draw the first ten shapes',
        'Repair the pug mill',
        'Print the posters',
      ],
      archivedSection: 'Winter sale',
      files: {
        'Lidded jar: the lid sits proud by a hair': { 'jar-sizes.txt': 'Lid: 92 mm.\nGallery: 90 mm.\n' },
      },
      content: {
        tags: [
          { name: 'stoneware', color: '#fd7a4c' },
          { name: 'rework', color: '#ff3d56' },
          { name: 'kiln 2', color: '#0080ff' },
          { name: 'glaze', color: '#2dc2a8' },
          { name: 'catalogue', color: '#e140e1' },
        ],
        customFields: [
          { name: 'Price', type: 'CURRENCY' },
          { name: 'Pieces', type: 'NUMBER' },
        ],
        sections: [
          {
            name: 'Shape',
            cards: [
              {
                name: 'Low bowls, set of four',
                tags: ['stoneware'],
                owners: [ilse],
                startDate: day(-1),
                dueDate: day(2),
                checklist: ['✓ Throw', 'Trim', 'Dry'],
                customFieldValues: { Price: { currency: 'EUR', amount: 96 }, Pieces: { number: 4 } },
              },
              { name: 'Test a thinner foot ring', owners: [nora] },
              {
                name: 'Lidded jar: the lid sits proud by a hair',
                note: 'Two millimetres too much on the left.',
                tags: ['rework', 'stoneware'],
                owners: [tomasz, ilse],
                startDate: day(-6),
                dueDate: day(-2),
                customFieldValues: { Price: { currency: 'EUR', amount: 58 }, Pieces: { number: 1 } },
              },
              {
                name: 'Throw the tall vase again, wall at 5 mm',
                owners: [nora],
                dueDate: day(6),
                customFieldValues: { Price: { currency: 'EUR', amount: 240 }, Pieces: { number: 2 } },
              },
              ...namedCards(
                'Sketch a handle for the jug',
                'Cut the template for the plates',
                'Try the new throwing bat',
                'Press the sprig moulds',
                'Wedge the reclaimed clay',
              ),
              {
                name: 'Draw the first ten shapes',
                owners: [nora, ilse],
                dueDate: day(-21),
                isChecked: true,
                checklist: ['✓ Bowls', '✓ Jars', '✓ Vases'],
              },
            ],
          },
          {
            name: 'Firing',
            cards: [
              {
                name: 'Load the second bisque firing',
                tags: ['kiln 2'],
                owners: [nora],
                dueDate: day(0),
                checklist: [
                  '✓ Sweep the shelves',
                  '✓ Check the cones',
                  '✓ Big pieces below',
                  '✓ Close the vents',
                  'Log',
                  'Start',
                ],
              },
              {
                name: 'Glaze tests: ash, celadon, tenmoku',
                tags: ['glaze'],
                owners: [sora],
                startDate: day(1),
                dueDate: day(4),
              },
              { name: 'Replace the thermocouple in kiln 1', owners: [tomasz], dueDate: day(9) },
              { name: 'Log the cone 6 results', dueDate: day(-4), isChecked: true },
              ...namedCards(
                'Order kiln wash',
                'Label the test tiles',
                'Weigh out the celadon',
                'Buy new kiln gloves',
              ),
              { name: 'Order the spring glazes', tags: ['glaze'], owners: [sora], isChecked: true },
              { name: 'Repair the pug mill', owners: [tomasz], dueDate: day(-16), isChecked: true },
            ],
          },
          {
            name: 'Photos',
            cards: [
              {
                name: 'Choose the cover photograph',
                tags: ['catalogue'],
                owners: [sora, nora],
                dueDate: day(0),
              },
              { name: 'Borrow the grey linen backdrop from Marit' },
              {
                name: 'Write the sizes under every picture',
                tags: ['catalogue'],
                owners: [ilse],
                dueDate: day(14),
              },
              ...namedCards(
                'Send the proofs to the printer',
                'Scan the old drawings',
                'Pick twelve details',
                'Name the pieces',
                'Ask Sora for her light tent',
              ),
            ],
          },
          { name: 'Winter sale', cards: [{ name: 'Print the posters', isChecked: true }] },
        ],
      },
    },
    {
      name: 'Shop front',
      emoji: '🪟',
      webPreferredView: BoardView.TIMELINE,
      archivedCards: ['Take down the winter lights'],
      content: {
        tags: [{ name: 'window', color: '#0da5f3' }],
        sections: [
          {
            name: 'Ideas',
            cards: [
              { name: 'Plant pots by the door', owners: [ilse], startDate: day(8), dueDate: day(9) },
              { name: 'A bench for waiting', owners: [tomasz], startDate: day(4), dueDate: day(8) },
              { name: 'Opening hours on the glass', tags: ['window'], owners: [sora], dueDate: day(2) },
              { name: 'Light under the shelves', owners: [tomasz], startDate: day(10), dueDate: day(12) },
              { name: 'A shelf for seconds' },
            ],
          },
          {
            name: 'This month',
            cards: [
              {
                name: 'Paint the window frame',
                tags: ['window'],
                owners: [tomasz],
                startDate: day(0),
                dueDate: day(3),
              },
              {
                name: 'Hang the spring display',
                tags: ['window'],
                owners: [sora],
                startDate: day(3),
                dueDate: day(5),
              },
              { name: 'Repair the doorbell', owners: [nora], startDate: day(6), dueDate: day(7) },
              { name: 'Print new price tags', owners: [ilse], startDate: day(1), dueDate: day(2) },
              { name: 'Ask the neighbours about the awning', owners: [sora], dueDate: day(8) },
              ...namedCards('Sweep the step', 'Change the lock'),
            ],
          },
          {
            name: 'Done',
            cards: [
              {
                name: 'Wash the glass',
                tags: ['window'],
                owners: [sora],
                startDate: day(-3),
                dueDate: day(0),
                isChecked: true,
              },
              { name: 'Sort the postcards', owners: [ilse], dueDate: day(-2), isChecked: true },
              { name: 'Count the till', dueDate: day(-6), isChecked: true },
              { name: 'Take down the winter lights', owners: [tomasz], isChecked: true },
            ],
          },
        ],
      },
    },
    {
      name: 'Orders',
      emoji: '📦',
      webPreferredView: BoardView.TABLE,
      archivedCards: ['Twelve ramekins', 'Platter for the mayor'],
      files: {
        'Wedding bowl, names on the rim': { 'names.txt': 'Hanna & Piet, 12 June\n' },
      },
      content: {
        tags: [
          { name: 'abroad', color: '#9940de' },
          { name: 'gift', color: '#ffb900' },
        ],
        customFields: [
          { name: 'Customer', type: 'TEXT' },
          { name: 'Price', type: 'CURRENCY' },
        ],
        sections: [
          {
            name: 'New',
            cards: [
              { name: 'Six espresso cups for Café Linde', dueDate: day(12), ...order('Café Linde', 132) },
              {
                name: 'Wedding bowl, names on the rim',
                tags: ['gift'],
                owners: [ilse],
                dueDate: day(21),
                ...order('Hanna and Piet', 180),
              },
              { name: 'Two planters, matt white', dueDate: day(16), ...order('Green Corner', 88) },
              { name: 'Butter dish, blue', tags: ['gift'], ...order('Mr Aydin', 46) },
              { name: 'Teapot without a strainer', owners: [tomasz], ...order('Wilma Post', 74) },
              { name: 'Egg cups for eight', ...order('Harbour Hotel', 96) },
            ],
          },
          {
            name: 'To pack',
            cards: [
              {
                name: 'Print the postage for Ghent',
                tags: ['abroad'],
                owners: [nora],
                dueDate: day(0),
                ...order('Atelier Maas', 210),
              },
              {
                name: 'Soup plates for Mrs Sandberg',
                owners: [tomasz],
                dueDate: day(1),
                ...order('Mrs Sandberg', 144),
              },
              { name: 'Vase to Oslo', tags: ['abroad'], dueDate: day(3), ...order('Galleri Nord', 260) },
              {
                name: 'Mugs for the choir',
                owners: [sora],
                dueDate: day(5),
                ...order('St Anna’s choir', 308),
              },
              { name: 'Salt pig, second try', ...order('Joost Bakker', 38) },
              { name: 'Sugar bowl with lid', ...order('Café Linde', 42) },
              { name: 'Planter for the library', dueDate: day(9), ...order('Town library', 65) },
            ],
          },
          {
            name: 'Sent',
            cards: [
              { name: 'Lamp base to Turku', tags: ['abroad'], dueDate: day(-3), isChecked: true },
              ...namedCards(
                'Honey jars',
                'Fruit bowl',
                'Candle holders',
                'Cake stand',
                'Milk jug',
                'Tile with the house number',
              ),
              { name: 'Twelve ramekins', owners: [ilse], isChecked: true, ...order('Harbour Hotel', 144) },
              { name: 'Platter for the mayor', tags: ['gift'], isChecked: true, ...order('Town hall', 120) },
            ],
          },
        ],
      },
    },
    {
      name: 'Autumn market',
      emoji: '🍂',
      webPreferredView: BoardView.KANBAN,
      isArchived: true,
      content: {
        sections: [{ name: 'Stall', cards: namedCards('Borrow two trestles', 'Pack the small bowls') }],
      },
    },
  ];
}
