/**
 * Leaves out the start's word for the time of day if the end has the same one, as in "6:00 – 8:00вечера". A calendar has
 * no room for both, but for short ones like "PM".
 */
export function shortenStartTime(start: string, end: string): string {
  const word = /\D{3,}$/.exec(end)?.[0];
  return word && start.endsWith(word) ? start.slice(0, -word.length) : start;
}
