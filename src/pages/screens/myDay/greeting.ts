export type PartOfDay = 'morning' | 'afternoon' | 'evening' | 'night';

export function getPartOfDay(now: number): PartOfDay {
  const hour = new Date(now).getHours();
  if (hour < 6 || hour >= 20) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}

/** Returns the first name, or else the first word of the e-mail address. It is empty if there is neither. */
export function getGreetingName(name: string | null | undefined, email: string | null | undefined): string {
  const firstName = name?.trim().split(/\s+/)[0];
  // A word also ends where a lower-case letter meets an upper-case one, or a letter meets a digit.
  return firstName || (/\p{Lu}*[\p{Ll}\p{Lo}\p{M}]+|\p{Lu}+|\p{N}+/u.exec(email ?? '')?.[0] ?? '');
}
