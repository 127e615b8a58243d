import { expect, test } from 'vitest';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';
import { CalendarRecord, findCalendar } from './CalendarRecord';

const calendars = (
  [
    ['private', CalendarAcl.READER],
    ['work', CalendarAcl.WRITER],
    ['studio', CalendarAcl.OWNER],
  ] as const
).map(([providerRecordId, acl]) => CalendarRecord.create({ id: 'shared', providerRecordId, acl }));

test.each([
  ['studio', 'studio'],
  ['private', 'private'],
  [undefined, 'work'],
  ['disconnected', 'work'],
])('a calendar that three accounts share, used through %s, belongs to %s', (providerRecordId, expected) => {
  expect(findCalendar(calendars, { calendarId: 'shared', providerRecordId })?.providerRecordId).toBe(
    expected,
  );
});
