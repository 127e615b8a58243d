/*
 * Checks that an override made through one account changes the shared event for both, while the
 * fields that belong to an account stay with their own copy.
 */
import { expect, test } from 'vitest';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import { applyEventOverrides, getOverrideKey } from './eventOverrides';

test('a change through one of two accounts that share a calendar leaves the rights of the other', () => {
  const event = { id: 'a', calendarId: 'team', startDateTime: '', endDateTime: '' };
  const [first, second] = ['first', 'second'].map((providerRecordId) =>
    CalendarEventRecord.create({ ...event, providerRecordId, editable: providerRecordId === 'first' }),
  ) as [CalendarEventRecord, CalendarEventRecord];
  // The key consists of the calendar and event IDs without the account, so this one entry matches
  // both records.
  const overrides = new Map([[getOverrideKey(event), { ...first, summary: 'New title' }]]);
  expect(applyEventOverrides([first, second], overrides)).toMatchObject([
    { summary: 'New title', providerRecordId: 'first', editable: true },
    { summary: 'New title', providerRecordId: 'second', editable: false },
  ]);
});
