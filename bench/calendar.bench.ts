/*
 * Measures the calendar when each day holds 66 events and the account has 10,000 tasks besides.
 * Events and tasks are created before the first launch, which loads both into the shared data
 * folder. Later launches time the first painted event, then dragging and paging. Each launch goes
 * back to the task list before it ends, so that opening the calendar is a real change of view the
 * next time.
 */
import { addDays, addWeeks, format, startOfWeek } from 'date-fns';
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';
import { createMeasuring } from './createMeasuring';
import { measureHeap, measureResponse, recordFrames, reportFramesOnTime, SETTLE_MS } from './pageFigures';
import { pushTasks } from './pushTasks';

const NAME = '66 events a day';
const EVENTS_PER_DAY = 66;
const TASK_COUNT = 10_000;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
const OPEN_LAUNCHES = 3;
const RUNS = 5;
/** Each step of the pointer takes about one frame. */
const STEPS_PER_DRAG = 60;

const EVENT = '.MyCalendarItem--event';
/**
 * The attribute holds a time in milliseconds, so `day` must be the exact start of the day, as
 * `startOfWeek` returns it.
 */
const getDay = (day: Date) => `[data-calendar-drop="slotted"][data-day="${day.getTime()}"]`;

/** Adds events to a Google calendar, three in each hour of every day. Each week differs from the next one. */
async function createEvents({ device, service }: TestAccount): Promise<void> {
  const { body: accounts } = await device.request('GET', '/me/calendar_providers');
  const account = accounts.find(({ provider }: { provider: string }) => provider === 'google');
  const calendar = encodeURIComponent(account.name);
  const { timeZone } = new Intl.DateTimeFormat().resolvedOptions();
  // The series begin on a Monday about 60 days back, so they are already running in the weeks that
  // get measured.
  const firstWeek = startOfWeek(addDays(Date.now(), -60), { weekStartsOn: 1 });
  for (let index = 0; index < 2 * EVENTS_PER_DAY; index++) {
    const [week, place] = [Math.floor(index / EVENTS_PER_DAY), index % EVENTS_PER_DAY];
    const day = format(addWeeks(firstWeek, week), 'yyyy-MM-dd');
    // Index 131 is week 1, place 65: hour 21, minute 2 * 20 - 5 + 5 = 40, so 21:40. In week 0 the
    // same place starts at 21:45. The 66 places fill the hours 0 to 21.
    const [hour, minute] = [Math.floor(place / 3), (place % 3) * 20 - week * 5 + 5].map((part) =>
      String(part).padStart(2, '0'),
    );
    // Each event lasts until minute 59, so the three of an hour overlap. The rule repeats it on
    // all seven days of every second week, which makes the weeks of Kiln and Wheel alternate.
    const response = await fetch(
      `${service.origin}/outside/google/calendar/v3/calendars/${calendar}/events`,
      {
        method: 'POST',
        headers: { Authorization: `Bearer ${account.accessToken}`, 'Content-Type': 'application/json' },
        body: JSON.stringify({
          summary: `${week === 0 ? 'Kiln' : 'Wheel'} ${place + 1}`,
          start: { dateTime: `${day}T${hour}:${minute}:00`, timeZone },
          end: { dateTime: `${day}T${hour}:59:00`, timeZone },
          recurrence: ['RRULE:FREQ=WEEKLY;INTERVAL=2;WKST=MO;BYDAY=MO,TU,WE,TH,FR,SA,SU'],
        }),
      },
    );
    // `fetch` resolves for an error status too, so a refused event has to be caught here.
    if (!response.ok) throw new Error(`The calendar refused an event: ${response.status}`);
  }
}

async function openCalendar(page: Page): Promise<number> {
  const link = page.getByRole('link', { name: 'My Calendar' });
  // A person's pointer travels to the link first.
  await link.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
  return measureResponse(page, { event: 'click', present: EVENT }, () => link.click());
}

async function measureNextWeeks(bench: Bench, page: Page): Promise<void> {
  const times: number[] = [];
  const week = startOfWeek(Date.now(), { weekStartsOn: 1 });
  while (times.length < RUNS) {
    // Events of the old week are on screen already, so the selector names the Monday of the week
    // to come. The calendar must show the current week at the start, and each run moves it on by
    // one.
    const present = `${getDay(addWeeks(week, times.length + 1))} ${EVENT}`;
    const forward = page.getByRole('button', { name: 'Forward' });
    times.push(await measureResponse(page, { event: 'click', present }, () => forward.click()));
  }
  bench.report(`${NAME}: the next week`, 'within 100 ms', median(times), 'ms');
}

/** Drags an event over the days and hours, and cancels. */
async function measureDragging(bench: Bench, page: Page): Promise<void> {
  const frames: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    // Number 32 is place 31, at 10:25 for Kiln and 10:20 for Wheel, so either week has a match.
    // Each run takes the next day column.
    const box = await page
      .locator('.MyCalendarCells__day')
      .nth(run)
      .getByText(/^(Kiln|Wheel) 32$/)
      .boundingBox();
    if (!box) throw new Error('The event to drag is not visible');
    const [x, y] = [box.x + 10, box.y + 5];
    await page.mouse.move(x, y);
    await page.mouse.down();
    const drag = async () => {
      await page.mouse.move(x, y + 150, { steps: STEPS_PER_DRAG });
      await page.mouse.move(x + 250, y - 50, { steps: STEPS_PER_DRAG });
    };
    frames.push(...(await recordFrames(page, drag)));
    // Cancelling before the release leaves the event at its time, so the next run finds the
    // calendar unchanged.
    await page.keyboard.press('Escape');
    await page.mouse.up();
  }
  reportFramesOnTime(bench, `${NAME}: frames on time, dragging an event`, frames);
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create({ seed: 'demo' });
  const dataFolder = createTemporaryFolder();
  const inNewApplication = createMeasuring({ account, dataFolder });
  const inApplication = <Result>(measure: (page: Page) => Promise<Result>): Promise<Result> =>
    inNewApplication(async (page) => {
      const result = await measure(page);
      // The next launch opens the view that was shown last.
      await page.getByRole('link', { name: 'All my tasks' }).click();
      await page.waitForTimeout(2 * SETTLE_MS);
      return result;
    });

  try {
    await createEvents(account);
    await pushTasks(account.device, TASK_COUNT);
    // The first launch downloads the records and events. The others read them from disk.
    await inApplication(async (page) => {
      await openCalendar(page);
      await page
        .getByText(/^(Kiln|Wheel) 32$/)
        .first()
        .waitFor({ timeout: FIRST_SYNC_TIMEOUT_MS });
      await page.waitForTimeout(2 * SETTLE_MS);
      await waitUntilSaved(page);
    });
    const opens: number[] = [];
    while (opens.length < OPEN_LAUNCHES) opens.push(await inApplication(openCalendar));
    bench.report(`${NAME}: first click until a cached week is painted`, 'within 300 ms', median(opens), 'ms');

    await inApplication(async (page) => {
      await openCalendar(page);
      await page.waitForTimeout(4 * SETTLE_MS);
      // Dragging comes first, because `measureNextWeeks` has to start from the current week and
      // leaves the calendar five weeks later.
      await measureDragging(bench, page);
      await measureNextWeeks(bench, page);
      await measureHeap(bench, NAME, page);
    });
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
