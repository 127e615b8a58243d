const DAY = /^(\d{4})-(\d\d)-(\d\d)/;

/** Returns the local day, as "yyyy-MM-dd". A calendar calls this for thousands of tasks at once. */
export function formatDay(time: number): string {
  const date = new Date(time);
  const pad = (value: number, length: number) => String(value).padStart(length, '0');
  return `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1, 2)}-${pad(date.getDate(), 2)}`;
}

/** Returns the local midnight at which the day of a date begins, whatever follows the day, or null. */
export function parseLocalDay(text: string): Date | null {
  const [, year, month, date] = DAY.exec(text) ?? [];
  if (!year || !month || !date) return null;
  const day = new Date(Number(year), Number(month) - 1, Number(date));
  return day.getMonth() === Number(month) - 1 ? day : null;
}
