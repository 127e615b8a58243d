import { addDays, format } from 'date-fns';
import type { BoardContent } from '../boards/fillBoard';
import { BoardView } from '../kinds/enums';

export interface BuiltInTemplate {
  readonly id: string;
  /** The key that clients send to create a board from this template. */
  readonly templateDataKey: string;
  readonly tags: readonly string[];
  readonly title: string;
  readonly desc: string;
  readonly emoji: string;
  readonly webDefaultView: BoardView;
  readonly keywords: string;
  readonly content: BoardContent;
  /** On which days after the board's creation a card starts and is due, by the card's name. */
  readonly schedule?: Readonly<Record<string, readonly [start: number, due: number]>>;
}

export const TEMPLATE_TAGS: Readonly<Record<string, string>> = {
  POPULAR: 'Popular',
  TEAMWORK: 'Teamwork',
  MARKETING: 'Marketing',
  HOME: 'Home',
  WORKSPACE_TEMPLATES: 'Your workspace',
};

/** The template tags to show first for each type of team. */
export const TAGS_BY_TEAM_TYPE: Readonly<Record<string, readonly string[]>> = {
  marketing: ['MARKETING', 'TEAMWORK'],
  family: ['HOME'],
};

export const BUILT_IN_TEMPLATES: readonly BuiltInTemplate[] = [
  {
    id: 'team-management',
    templateDataKey: 'data/board_team_management.json',
    tags: ['POPULAR', 'TEAMWORK'],
    title: 'Team management',
    desc: 'See who does what, and what waits for whom.',
    emoji: '🤝',
    webDefaultView: BoardView.KANBAN,
    keywords: 'team weekly meeting',
    content: {
      tags: [
        { name: 'Urgent', color: '#ff3d56' },
        { name: 'Waiting', color: '#ffb900' },
      ],
      sections: [
        {
          name: 'To do',
          cards: [
            { name: 'Write down what each of us works on', tags: ['Urgent'] },
            { name: 'Agree on a day for the weekly meeting', checklist: ['Ask everybody', 'Book the room'] },
          ],
        },
        { name: 'In progress', cards: [{ name: 'Invite the team to this board' }] },
        { name: 'Done', cards: [{ name: 'Create this board', isChecked: true }] },
      ],
    },
  },
  {
    id: 'home-projects',
    templateDataKey: 'family_templates/en__home_projects.json',
    tags: ['POPULAR', 'HOME'],
    title: 'Home projects',
    desc: 'Everything that the house and the garden ask for.',
    emoji: '🏡',
    webDefaultView: BoardView.KANBAN,
    keywords: 'family house garden repair',
    content: {
      tags: [
        { name: 'Garden', color: '#2fc14a' },
        { name: 'Repairs', color: '#fd7a4c' },
      ],
      sections: [
        {
          name: 'Ideas',
          cards: [{ name: 'Paint the hall' }, { name: 'Plant tomatoes', tags: ['Garden'] }],
        },
        { name: 'This month', cards: [{ name: 'Fix the dripping tap', tags: ['Repairs'] }] },
        { name: 'Done' },
      ],
    },
  },
  {
    id: 'job-applications',
    templateDataKey: 'data/board_job_applications.json',
    tags: ['TEAMWORK'],
    title: 'Job applications',
    desc: 'Follow every applicant from the first letter to the first day.',
    emoji: '📇',
    webDefaultView: BoardView.TABLE,
    keywords: 'hiring people table',
    content: {
      customFields: [
        { name: 'E-mail', type: 'EMAIL' },
        { name: 'Rating', type: 'RATING' },
      ],
      sections: [
        {
          name: 'Applied',
          cards: [{ name: 'First applicant', customFieldValues: { Rating: { rating: 4 } } }],
        },
        { name: 'Interview' },
        { name: 'Offer' },
      ],
    },
  },
  {
    id: 'content-calendar',
    templateDataKey: 'data/board_content_calendar.json',
    tags: ['POPULAR', 'MARKETING'],
    title: 'Content calendar',
    desc: 'Plan what appears where, and when.',
    emoji: '🗓️',
    webDefaultView: BoardView.CALENDAR,
    keywords: 'posts newsletter blog',
    content: {
      tags: [
        { name: 'Newsletter', color: '#0080ff' },
        { name: 'Blog', color: '#9940de' },
      ],
      sections: [
        { name: 'Planned', cards: [{ name: 'Newsletter: what is new', tags: ['Newsletter'] }] },
        { name: 'Written', cards: [{ name: 'Blog: how we work', tags: ['Blog'] }] },
        { name: 'Published' },
      ],
    },
  },
  {
    id: 'product-launch',
    templateDataKey: 'data/board_product_launch.json',
    tags: ['MARKETING', 'TEAMWORK'],
    title: 'Product launch',
    desc: 'The road to the big day, one bar for each step.',
    emoji: '🚀',
    webDefaultView: BoardView.TIMELINE,
    keywords: 'timeline release plan',
    content: {
      sections: [
        { name: 'Prepare', cards: [{ name: 'Choose the date' }, { name: 'Write the announcement' }] },
        { name: 'Launch', cards: [{ name: 'Tell the press' }] },
        { name: 'Afterwards', cards: [{ name: 'Read what people say' }] },
      ],
    },
    schedule: {
      'Choose the date': [0, 1],
      'Write the announcement': [2, 5],
      'Tell the press': [6, 8],
      'Read what people say': [9, 12],
    },
  },
];

/** Returns the content of a board that is created today. */
export function createContent({ content, schedule = {} }: BuiltInTemplate, today: Date): BoardContent {
  const toDay = (days: number) => format(addDays(today, days), 'yyyy-MM-dd');
  const sections = content.sections.map(({ name, cards = [] }) => ({
    name,
    cards: cards.map((card) => {
      const [start, due] = schedule[card.name] ?? [];
      return start === undefined || due === undefined
        ? card
        : { ...card, startDate: toDay(start), dueDate: toDay(due) };
    }),
  }));
  return { ...content, sections };
}
