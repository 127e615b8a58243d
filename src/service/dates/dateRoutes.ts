/*
 * Answers a GET request with whatever `findDates` returns for the text in `q`. The schema checks
 * the query first, then the handler derives the current time, language and day-month order from
 * `context`, so "now" is the caller's and not the server's.
 */
import { TZDate } from '@date-fns/tz';
import { z } from 'zod';
import { parseJson } from '../../base/parseJson';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { findDates } from './findDates';

/** Regions that write the month first, so that 3/4 is March 4. */
const MONTH_FIRST_REGIONS = ['US', 'PH', 'PR'];

/**
 * `context` arrives as a JSON string, so it is parsed before the inner schema checks its fields.
 */
const MessageQuery = z.object({
  q: z.string().min(1).max(280),
  context: z
    .string()
    .transform(parseJson)
    .pipe(
      z.object({
        timezone: z.string(),
        reference_time: z.iso.datetime({ offset: true }),
        locale: z.string(),
      }),
    ),
});

/** Simulates the external service that detects dates in typed text. It accepts any API key. */
export function addDateRoutes({ routes }: Service): void {
  routes.open('GET', '/outside/wit/message', MessageQuery, ({ q, context }, { req }) => {
    if (!/^Bearer \S/.test(req.header('Authorization') ?? ''))
      throw new ServiceError(401, 'The API key is missing');
    const now = new TZDate(Date.parse(context.reference_time), context.timezone);
    // The schema has already checked `reference_time`, so an invalid date here points to the zone.
    if (Number.isNaN(now.getTime())) throw new ServiceError(400, 'No such time zone');
    // "en_US" gives "US", so the month is first. A bare "en" gives "en", which isn't in the list,
    // so the day is first.
    const isMonthFirst = MONTH_FIRST_REGIONS.includes(context.locale.split('_').at(-1) ?? '');
    const [language = 'en'] = context.locale.split(/[_-]/);
    const items = findDates(q, language, { now, isMonthFirst });
    return { text: q, entities: items.length > 0 ? { 'wit$datetime:datetime': items } : {} };
  });
}
