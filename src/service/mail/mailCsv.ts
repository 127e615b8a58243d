import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';

/** Without a byte order mark, Excel doesn't read the file as UTF-8. */
const BYTE_ORDER_MARK = '\uFEFF';

/** E-mails the caller a link to a CSV file. The first row is the header. */
export function mailCsv(
  { files, mailbox, origin }: Service,
  changes: RecordChanges,
  subject: string,
  rows: readonly (readonly unknown[])[],
): void {
  const key = files.reserve(`${subject}.csv`, 'text/csv; charset=utf-8');
  files.write(key, BYTE_ORDER_MARK + rows.map((row) => `${row.map(toCell).join()}\r\n`).join(''));
  const fileUrl = `${origin}/files/${key}`;
  const to = String(changes.get('user', changes.user).data.email);
  mailbox.send({ to, subject, text: `Your file is ready: ${fileUrl}`, fileUrl });
}

function toCell(value: unknown): string {
  // Spreadsheets run text that starts with one of these characters as a formula, even if it is quoted.
  const prefix = typeof value === 'string' && /^[=+\-@\t\r]/.test(value) ? "'" : '';
  return `"${prefix}${String(value ?? '').replaceAll('"', '""')}"`;
}
