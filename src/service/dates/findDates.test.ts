/*
 * Checks which words of an English title are taken as a date or time, and which moment they stand
 * for. The cases share one fixed clock, except those about today, which set their own because the
 * same words mean another moment later in the day. Apart from those, they go through a helper that
 * reduces each result to the matched words and a short local time. Titles with a date and titles
 * that only resemble one are in opposing tables, so a pattern widened for the first must still
 * reject the second.
 */
import { TZDate } from '@date-fns/tz';
import { expect, test } from 'vitest';
import { findDates } from './findDates';

/** Wednesday, 10 March 2027, at 10:20 in New York. Daylight saving time starts on the 14th. */
const now = new TZDate(2027, 2, 10, 10, 20, 30, 'America/New_York');

/**
 * Gives one pair per found item, in the order of the result. For an interval, only its beginning
 * is compared, so "from 3 to 5 pm" is checked for 15:00 and its end isn't checked at all.
 */
function find(text: string, isMonthFirst = true) {
  // The offsets are applied to the text as typed, so a shift by the emoji in a title would show up
  // as wrong words. "2027-03-11T17:00:00-05:00" becomes "2027-03-11 17:00-05:00". A value with
  // seconds other than 00 keeps its "T" and fails the comparison, so the 30 seconds of the clock
  // must not leak into a result.
  return findDates(text, 'en', { now, isMonthFirst }).map((item) => [
    text.slice(item.start, item.end),
    (item.type === 'value' ? item : item.from).value.replace(/T(\d\d:\d\d):00/, ' $1'),
  ]);
}

// Brackets mark the words that must be found; a time elsewhere in the title still counts, as in
// "Dinner at 6 with Ann [on Friday]", which is at 18:00. The first moment still ahead wins: on
// this Wednesday at 10:20, "on Wednesday" is the 17th, but "Wednesday at 6pm" is today. "Pills at
// 9" is 21:00 because 9:00 has passed and "pills" is in the NIGHT pattern; without such a word,
// resolve drops 21:00 before 18:00 if no day is named. The offset is part of the check and changes
// to -04:00 on 14 March.
test.each([
  ['Call the dentist [tomorrow 5pm] #home', '2027-03-11 17:00-05:00'],
  ['🎉 call mom [Tomorrow at 5]', '2027-03-11 17:00-05:00'],
  ['Sweep [tomorrow at 8]', '2027-03-11 08:00-05:00'],
  ['[5:30 pm tomorrow] pack', '2027-03-11 17:30-05:00'],
  ['Dinner [Friday 730pm]', '2027-03-12 19:30-05:00'],
  ['Call Ann [at 1015am]', '2027-03-11 10:15-05:00'],
  ['Milk [tomorrow].', '2027-03-11 00:00-05:00'],
  ['Run [tomorrow morning]', '2027-03-11 09:00-05:00'],
  ['Film [tomorrow evening at 8]', '2027-03-11 20:00-05:00'],
  ['Buy vitamin A [tomorrow]', '2027-03-11 00:00-05:00'],
  ['Dentist [Friday] Dr. Smith', '2027-03-12 00:00-05:00'],
  ['Tennis [Saturday] court 5', '2027-03-13 00:00-05:00'],
  ['Pay Visa [May 12] online', '2027-05-12 00:00-04:00'],
  ['Film [tonight]', '2027-03-10 20:00-05:00'],
  ['Film [at 9 tonight]', '2027-03-10 21:00-05:00'],
  ['Pills [at 9]', '2027-03-10 21:00-05:00'],
  ['Pills [at 9am]', '2027-03-11 09:00-05:00'],
  ['Train [17:45]', '2027-03-10 17:45-05:00'],
  ['Lunch [at noon] with Ann', '2027-03-10 12:00-05:00'],
  ['Backup [at midnight]', '2027-03-11 00:00-05:00'],
  ['Tea [from 3 to 5 pm]', '2027-03-10 15:00-05:00'],
  ['Tea [Friday between 3 and 5pm]', '2027-03-12 15:00-05:00'],
  ['Film [at 8 tomorrow evening]', '2027-03-11 20:00-05:00'],
  ['Oven [in 2h]', '2027-03-10 12:20-05:00'],
  ['Oven [in an hour and a half]', '2027-03-10 11:50-05:00'],
  ['Tax [Friday week]', '2027-03-19 00:00-04:00'],
  ['Tax [before Friday]', '2027-03-12 00:00-05:00'],
  ['Tax [a week from Friday]', '2027-03-19 00:00-04:00'],
  ['Brunch [Friday 11-1pm]', '2027-03-12 11:00-05:00'],
  ['Bins [on Wednesday]', '2027-03-17 00:00-04:00'],
  ['Bins [Wednesday at 6pm]', '2027-03-10 18:00-05:00'],
  ['Bins [next Friday]', '2027-03-19 00:00-04:00'],
  ['Market [sun 10am]', '2027-03-14 10:00-04:00'],
  ['Paint [this weekend]', '2027-03-13 00:00-05:00'],
  ['Plan [next week]', '2027-03-15 00:00-04:00'],
  ['Ask again [in 3 days]', '2027-03-13 10:00-05:00'],
  ['Ask again [in two weeks at 4pm]', '2027-03-24 16:00-04:00'],
  ['Oven [in 45 mins]', '2027-03-10 11:05-05:00'],
  ['Oven [in an hour]', '2027-03-10 11:20-05:00'],
  ['Gifts [25/12]', '2027-12-25 00:00-05:00'],
  ['Tax [by 1/2]', '2028-01-02 00:00-05:00'],
  ['Tax [4/15/28 9:15am]', '2028-04-15 09:15-04:00'],
  ['Party [on the 3rd of May at 7pm]', '2027-05-03 19:00-04:00'],
  ['Party [Feb 29]', '2028-02-29 00:00-05:00'],
  ['Rent [on the 1st]', '2027-04-01 00:00-04:00'],
  ['[Tomorrow at 8] call mom', '2027-03-11 08:00-05:00'],
  ['Call Ann [at half past 5]', '2027-03-10 17:30-05:00'],
  ['Call Ann [tomorrow at quarter to 9]', '2027-03-11 08:45-05:00'],
  ['Daily standup [tomorrow at 9]', '2027-03-11 09:00-05:00'],
  ['Every child needs a book [on Friday]', '2027-03-12 00:00-05:00'],
  ['Dentist [Friday 19/3 at 10am]', '2027-03-19 10:00-04:00'],
  ['Dentist [Friday the 19th]', '2027-03-19 00:00-04:00'],
  ['[Friday] 19th floor meeting', '2027-03-12 00:00-05:00'],
  ['[Friday] 1/2 cup of rice', '2027-03-12 00:00-05:00'],
  ['Dentist [Thursday next week]', '2027-03-18 00:00-04:00'],
  ['Buy [next week] sun cream', '2027-03-15 00:00-04:00'],
  ['[Next week Thursday] dentist', '2027-03-18 00:00-04:00'],
  ['Visa [2027-06-30]', '2027-06-30 00:00-04:00'],
  ['Trip [from 5 to 7 April]', '2027-04-05 00:00-04:00'],
  ['Trip [Friday to Monday]', '2027-03-12 00:00-05:00'],
  ['Trip [Friday to 1 April]', '2027-03-12 00:00-05:00'],
  ['Dentist [Friday - 19 March]', '2027-03-19 00:00-04:00'],
  ['Trip [Friday to Sunday 5pm]', '2027-03-12 17:00-05:00'],
  ['Trip [from Friday 5pm until Sunday]', '2027-03-12 17:00-05:00'],
  ['Trip [3-4 April 9am]', '2027-04-03 09:00-04:00'],
  ['Trip [April 3-4 at 9am]', '2027-04-03 09:00-04:00'],
  ['Trip [4/3-4/5]', '2027-04-03 00:00-04:00'],
  ['Trip [Fri-Sun]', '2027-03-12 00:00-05:00'],
  // The range has begun already.
  ['Sale [March 5 to March 20]', '2027-03-05 00:00-05:00'],
  ['Sale [March 5-20]', '2027-03-05 00:00-05:00'],
  ['Sale [March 5 to March 8]', '2028-03-05 00:00-05:00'],
  ['Sale [December 20 to January 5]', '2027-12-20 00:00-05:00'],
  ['Dentist [Friday 9-10]', '2027-03-12 09:00-05:00'],
  ['Dentist [Friday 19]', '2027-03-19 00:00-04:00'],
  ['Dentist [the 22nd at 9]', '2027-03-22 09:00-04:00'],
  ['Table for two [tomorrow 8]', '2027-03-11 08:00-05:00'],
  ['Party [tonight at 12]', '2027-03-11 00:00-05:00'],
  ['Slides [for Monday]', '2027-03-15 00:00-04:00'],
  ['Buy a roast [for Saturday]', '2027-03-13 00:00-05:00'],
  ['Pay [10 days from today]', '2027-03-20 10:00-04:00'],
  ['Dentist [Friday in 2 weeks]', '2027-03-26 00:00-04:00'],
  ['Lunch [Friday 12 to 1]', '2027-03-12 12:00-05:00'],
  ['Trip [29 February to 3 March]', '2028-02-29 00:00-05:00'],
  ['Dinner [tomorrow at eight]', '2027-03-11 08:00-05:00'],
  ['Change the sheets [Friday to Sunday]', '2027-03-12 00:00-05:00'],
  ['[9/10] dentist', '2027-09-10 00:00-04:00'],
  ['Dinner [24/12]', '2027-12-24 00:00-05:00'],
  ['Lunch [3/4] with Ann', '2028-03-04 00:00-05:00'],
  ['Dinner at 6 with Ann [on Friday]', '2027-03-12 18:00-05:00'],
  ['[Tomorrow] call Ann at 5', '2027-03-11 17:00-05:00'],
])('parses %s as %s', (marked, value) => {
  // A title needs exactly one pair of brackets, because the greedy pattern reads from the first
  // "[" to the last "]". Without a pair, the words are undefined and the comparison fails.
  const words = /\[(.*)\]/.exec(marked)?.[1];
  // The brackets have to go before parsing, since a phrase may start right after "[" and they
  // would change what is found. The outer array has a single item, so a second date in the same
  // title fails too.
  expect(find(marked.replace(/[[\]]/g, ''))).toEqual([[words, value]]);
});

// Without an exact time, these rows expect the first full hour at least an hour ahead: 10:20 gives
// 12:00, and 20:30 gives 22:00. From 22:10 that would be midnight, which is tomorrow, so 23:59
// keeps the task on its day.
test.each([
  ['Pay rent today', '10:20', '12:00'],
  ['Pay rent today', '22:10', '23:59'],
  ['Party on March 10', '10:20', '12:00'],
  ['Film tonight', '20:30', '22:00'],
  ['Run this morning', '09:10', '11:00'],
  ['Pills today at 9am', '10:20', '09:00'], // an explicit time is kept even if it has passed
])('"%s" typed at %s is today at %s', (text, typedAt, time) => {
  // Hides the shared clock, which the helper would use. The fixed offset is right only because 10
  // March is before the change to daylight saving time.
  const now = new TZDate(Date.parse(`2027-03-10T${typedAt}-05:00`), 'America/New_York');
  const [item] = findDates(text, 'en', { now, isMonthFirst: true });
  expect((item?.type === 'interval' ? item.from : item)?.value).toBe(`2027-03-10T${time}:00-05:00`);
});

test('the region determines whether the day or the month comes first', () => {
  // Both numbers can be a month, so only the flag decides. "25/12" in the table above is Christmas
  // even with the month first, as there is no month 25.
  expect(find('4/5', true)).toEqual([['4/5', '2027-04-05 00:00-04:00']]);
  expect(find('4/5', false)).toEqual([['4/5', '2027-05-04 00:00-04:00']]);
});

// Many of these are near misses of titles above: "Slides for Monday" has a date, "Write the slides
// for Monday meeting" has none. Repetitions belong here because a single reminder can't stand for
// them.
test.each([
  'Buy 5 apples',
  'Clean room 20',
  '100 am Automaten abheben',
  'Look at 3 flats',
  'Buy sun cream',
  'Bins every Monday at 6pm',
  'Pills at 9 every morning',
  'Every Monday water the roses at 6pm',
  'Yoga every Monday and Thursday at 6',
  'Bins every 2 weeks on Monday',
  'Rent every 1st at 9',
  'Yoga on Mondays at 6pm',
  'Pills daily at 9',
  'May I ask Bob',
  'She sat down for a second',
  'Pay $5.30 to Bob',
  'Call 555-1212',
  'Plan the trip by the end of next week',
  'Morning pages',
  "Read tomorrow's paper",
  'Add 1/2 cup of rice',
  'Find a 24/7 chemist',
  'Write the slides for Monday meeting',
  'Plan Black Friday',
  'Cancel Monday.com subscription',
  'Move the dentist to Friday',
  'Move the dentist from Tuesday to Thursday',
  'Reply to the email from Friday',
  'Run at 5:30 min pace',
  'Book a 9am flight',
  'Rate 9/10',
  'Rate the film 9/10',
  'Catch the 3:30 bus',
  'The 3:30 bus',
  'Prepare for 9am meeting',
  '2/3 done',
  '3/4 sleeve shirt',
  'Meeting room 4/12',
  'Upload part 2/3',
  'Gym Monday to Friday at 7am',
  'Gym Mon, Wed and Fri 7am',
  'Pills at 9 and 21:00',
  'Feed the cat at 7am, 12pm and 6pm',
  'Check in 24 hours before the flight',
  'Dinner tomorrow at 7:30 or 8',
  'Meet on the 3rd floor',
  'Update to 1.2.3',
  'Test version 1.2.30',
  'Tidy #monday /tomorrow',
  'See example.com/12/11',
  'Pay 31/02 at 25',
])('finds no date in "%s"', (text) => {
  // With the month first, "2/3" and "9/10" are real days, so the words around them have to rule
  // them out, whereas "31/02" is no day in either order.
  expect(find(text)).toEqual([]);
});
