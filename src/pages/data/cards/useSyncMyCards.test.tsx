import { act, cleanup } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import { SectionRecord } from '../../../model/records/SectionRecord';
import { useSyncCardAssignedToMe, useSyncCardsInNextSevenDays } from './useSyncMyCards';

afterEach(cleanup);

const lastMinute = cardRecordDueDateToString({
  date: new Date(2027, 2, 16, 23, 59).getTime(),
  hasTime: true,
});
const cards = [
  { id: 'late', dueDate: '2027-03-09' },
  { id: 'checked', dueDate: '2027-03-10', isChecked: true },
  { id: 'day7', dueDate: lastMinute, sectionId: 'doing' },
  { id: 'day8', dueDate: '2027-03-17' },
  { id: 'undated' },
  { id: 'foreign', dueDate: '2027-03-10', owners: ['bob'] },
].map((card) => ({ owners: ['ada'], ...card }));

function renderMyCards(showsAll: boolean) {
  const query = { showOverdue: showsAll, showChecked: showsAll, now: new Date(2027, 2, 10, 15).getTime() };
  return renderWithRecords(createTeamRecords({ cards }), () =>
    [useSyncCardAssignedToMe(query), useSyncCardsInNextSevenDays(query)].map((found) =>
      [...found.keys()].join(' '),
    ),
  );
}

test.each([
  [true, 'late checked day7 day8 undated', 'late checked day7'],
  [false, 'day7 day8 undated', 'day7'],
])(
  'showing overdue and checked cards: %s gives "%s", and "%s" for seven days',
  async (showsAll, ...expected) => {
    expect((await renderMyCards(showsAll)).result.current).toEqual(expected);
  },
);

test('the cards of a section leave both lists as soon as it is archived', async () => {
  const { result, desktop } = await renderMyCards(false);
  const section = SectionRecord.create({ id: 'doing', boardId: 'plan', status: SectionStatus.ARCHIVED });
  act(() => desktop.receive({ section: [section] }));
  expect(result.current).toEqual(['day8 undated', '']);
});
