import { TZDate } from '@date-fns/tz';
import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { findDates } from './findDates';

/** Where 3/4 is in March. */
const MONTH_FIRST_REGIONS = ['US', 'PH', 'PR'];

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const question = z.object({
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

/** Plays the outside service that finds dates in typed text. Any key will do, and every language is read as English. */
export function addDateRoutes({ routes }: Service): void {
  routes.open('GET', '/outside/wit/message', question, ({ q, context }, { req }) => {
    if (!/^Bearer \S/.test(req.header('Authorization') ?? '')) throw new ServiceError(401, 'No key');
    const now = new TZDate(Date.parse(context.reference_time), context.timezone);
    if (Number.isNaN(now.getTime())) throw new ServiceError(400, 'No such time zone');
    const isMonthFirst = MONTH_FIRST_REGIONS.includes(context.locale.split('_').at(-1) ?? '');
    const items = findDates(q, { now, isMonthFirst });
    return { text: q, entities: items.length > 0 ? { 'wit$datetime:datetime': items } : {} };
  });
}
