/**
 * Holds the sample tasks and label colours of a demo account as plain data, without creating any
 * record itself. `DEMO_LISTS` maps the name of a list to its tasks, and a task refers to a label
 * by its key in `DEMO_LABELS`, from which the compiler derives the permitted names. Dates are
 * offsets in days, so the lists look current whenever they are used. `fillDemoLists` walks the
 * lists and their tasks in the order written here and turns that order into positions, so moving
 * an entry changes its position.
 */
export interface DemoTask {
  readonly title: string;
  /** Days from today on; a task without any has no date. */
  readonly day?: number;
  /** With it the task has a reminder, at this time of the machine's clock. */
  readonly time?: readonly [hour: number, minute: number];
  /**
   * Has an effect only together with `day` and `time`: `toSchedule` returns before it looks at
   * this when either is missing. The value also becomes part of the stored repeating method, so
   * `'WEEK'` gives `TASK_REPEAT_WEEK`, and it must have an entry in `ADD_PERIODS`.
   */
  readonly repeats?: 'DAY' | 'WEEK' | 'YEAR';
  readonly isChecked?: boolean;
  readonly note?: string;
  readonly labels?: readonly DemoLabel[];
  /** "✓ " marks those that are done. */
  readonly subTasks?: readonly string[];
  /** The text of each file, by its name. */
  readonly files?: Readonly<Record<string, string>>;
}

export const DEMO_LABELS = {
  Priority: '#ff3d56',
  errands: '#0da5f3',
  'needs two people': '#9940de',
  outdoors: '#2fc14a',
  neighbours: '#ffb900',
} as const;

/**
 * Taken from the keys of the object, so a misspelt label in a task fails to compile instead of
 * being stored as an undefined id.
 */
type DemoLabel = keyof typeof DEMO_LABELS;

/**
 * The keys become the names of lists, and one that matches an existing list of the user reuses it.
 * A negative `day` lies in the past: the invoice with `day: -1` and `time: [12, 0]` was due at
 * noon yesterday.
 */
export const DEMO_LISTS: Readonly<Record<string, readonly DemoTask[]>> = {
  Personal: [
    { title: 'Morning pages before the phone', day: 0, time: [7, 0], repeats: 'DAY' },
    { title: 'Answer Aunt Marit’s letter', day: 0, note: 'She asked about the blue jug.' },
    {
      title: 'Renew the passport',
      day: 12,
      time: [10, 0],
      labels: ['Priority', 'errands'],
      note: 'Two photographs, 35 × 45 mm.',
      subTasks: ['✓ Fill in the form', 'Have the photographs taken', 'Book a time at the town hall'],
    },
    { title: 'Book the dentist', day: 3, time: [9, 30] },
    { title: 'Find the receipt for the camera' },
    { title: 'Read the last chapter before the book club', day: 5 },
    { title: 'Call Ilse about the summer house', day: 1, time: [19, 0] },
    { title: 'Sign up for the Saturday life drawing', day: 9 },
    { title: 'Back up the photographs' },
  ],
  Household: [
    { title: 'Pay the window cleaner', day: 0, time: [9, 0] },
    { title: 'Book the boiler service', day: 0, time: [11, 30], repeats: 'YEAR', labels: ['errands'] },
    { title: 'Return the ladder to Tomasz', day: 0, time: [18, 0], labels: ['neighbours', 'outdoors'] },
    { title: 'Water the ferns', day: 0, isChecked: true },
    { title: 'Descale the kettle', day: 1 },
    {
      title: 'Measure the landing for the new shelf',
      day: 1,
      time: [17, 30],
      labels: ['errands', 'needs two people'],
      note: 'Oak, 27 mm thick. The wall leans, so measure at both ends. Offcuts at www.millyardtimber.example',
      subTasks: [
        '✓ Find the long spirit level',
        'Depth between the newel post and the wall',
        'Sketch it with the sockets marked',
        'Send the sizes to the timber yard',
      ],
      files: { 'landing-sizes.txt': 'Wall: 1840 mm at the top, 1826 mm at the floor.\n' },
    },
    {
      title: 'Renew the contents insurance before it lapses',
      day: 12,
      time: [9, 0],
      labels: ['Priority'],
      files: {
        'quotes.txt': 'Harbour Mutual: 184 a year.\nNorthgate: 171, without the kiln.\n',
        'valuables.txt': 'Camera, two bicycles, the wheel.\n',
      },
    },
    {
      title: 'Repaint the back door',
      day: 24,
      time: [10, 0],
      labels: ['errands', 'needs two people'],
      subTasks: ['Take it off its hinges', 'Sand', 'Prime', 'Two coats of green'],
    },
    { title: 'Find someone who repairs wicker chairs' },
    { title: 'Sort the cables in the hall cupboard' },
    { title: 'Oil the garden gate', labels: ['outdoors'] },
  ],
  Allotment: [
    { title: 'Order seed potatoes', day: 2, labels: ['errands'] },
    { title: 'Turn the compost', day: 0, time: [16, 0], repeats: 'WEEK', labels: ['outdoors'] },
    { title: 'Mend the fence by the plum tree', day: 6, labels: ['outdoors', 'needs two people'] },
    { title: 'Sow broad beans', day: 11, note: 'Two rows, a hand apart.' },
  ],
  Work: [
    { title: 'Send the invoice to the gallery', day: -1, time: [12, 0], labels: ['Priority'] },
    { title: 'Order two sacks of stoneware clay', day: 2, time: [8, 30] },
    { title: 'Write back to the glaze supplier', day: 0 },
    { title: 'Clean the wheel', day: 4 },
    { title: 'Update the price list', day: 14 },
    { title: 'Choose three pieces for the fair', day: 20, note: 'One tall, two small.' },
  ],
};
