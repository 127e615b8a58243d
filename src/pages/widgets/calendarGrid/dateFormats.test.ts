import { afterEach, expect, test, vi } from 'vitest';
import { formatCalendarDay, formatCalendarDays } from './dateFormats';

afterEach(() => void vi.unstubAllEnvs());

test('a day keeps its name in every time zone to which the user travels', () => {
  for (const timeZone of ['America/New_York', 'Asia/Tokyo', 'Europe/Berlin']) {
    vi.stubEnv('TZ', timeZone);
    const [first, last] = [new Date(2027, 0, 1).getTime(), new Date(2027, 0, 2, 23, 59).getTime()];
    expect(formatCalendarDay('en', 'full', first)).toBe('Friday, January 1, 2027');
    expect(formatCalendarDays('en', first, last)).toMatch(/^Friday, January 1\s–\sSaturday, January 2$/);
  }
});
