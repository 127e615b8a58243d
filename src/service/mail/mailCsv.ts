import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';

/** Without a byte order mark, Excel doesn't read the file as UTF-8. */
const BYTE_ORDER_MARK = '\uFEFF';

/** E-mails the caller a link to a CSV file with dates in the caller's time zone. The first row is the header. */
export function mailCsv(
  { files, mailbox, origin }: Service,
  changes: RecordChanges,
  subject: string,
  rows: readonly (readonly unknown[])[],
): void {
  const { email, timezone } = changes.get('user', changes.user).data;
  const toText = (value: unknown) =>
    value instanceof Date
      ? format(new TZDate(value, String(timezone ?? 'UTC')), 'yyyy-MM-dd HH:mm')
      : String(value ?? '');
  const key = files.reserve(`${subject}.csv`, 'text/csv; charset=utf-8');
  files.write(
    key,
    BYTE_ORDER_MARK + rows.map((row) => `${row.map((value) => toCell(toText(value))).join()}\r\n`).join(''),
  );
  const fileUrl = `${origin}/files/${key}`;
  mailbox.send({ to: String(email), subject, text: `Your file is ready: ${fileUrl}`, fileUrl });
}

function toCell(text: string): string {
  // Spreadsheets run text that starts with one of these characters as a formula, even if it is quoted.
  const prefix = /^[=+\-@\t\r]/.test(text) ? "'" : '';
  return `"${prefix}${text.replaceAll('"', '""')}"`;
}
