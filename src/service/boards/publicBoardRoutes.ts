import { html } from 'hono/html';
import { z } from 'zod';
import { describeDay } from '../cards/cardDateRules';
import { sendPage } from '../content/sendPage';
import type { Service } from '../Service';
import { byPosition } from '../storage/positions';
import { LIVE } from '../storage/RecordChanges';
import { membersOf } from './members';

/** The page at a board's public link, where anyone can read the board's sections and cards. */
export function addPublicBoardRoutes({ routes, database, records }: Service): void {
  const Link = z.object({ token: z.string() });
  routes.open('GET', '/web/public/:token', Link, ({ token }, context) => {
    // Compares only the end of the address, because the service can run under another one after a restart.
    const sql = `SELECT key FROM record WHERE kind = 'board' AND state = ${LIVE}
      AND substr(data ->> 'publicViewUrl', -length(?1)) = ?1`;
    const row = database.first<{ key: string }>(sql, `/web/public/${token}`);
    return records.write(null, (changes) => {
      const board = row && changes.findByKey(row.key);
      if (!board)
        return sendPage(context, 404, 'Velmo', html`<p>This link doesn't work, or it was turned off.</p>`);
      // Readers may be anywhere, and whoever created the board has planned it.
      const timezone = changes.find('user', Object.keys(membersOf(board.data))[0])?.data.timezone;
      const sections = changes.inScope(board.key, 'section').sort(byPosition);
      const content = sections.map((section) => {
        const cards = changes.childrenOf(section, 'card').sort(byPosition);
        return html`<h2>${section.data.name}</h2>
          <ul>
            ${cards.map(({ data: { name, isChecked, dueDate } }) => {
              const day = dueDate ? html` <small>${describeDay(String(dueDate), timezone)}</small>` : '';
              return html`<li>${isChecked ? '✓ ' : ''}${name}${day}</li>`;
            })}
          </ul>`;
      });
      return sendPage(context, 200, String(board.data.name), html`${content}`);
    });
  });
}
