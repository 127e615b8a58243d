/** Returns the first name, or else the first word of the e-mail address. It is empty if there is neither. */
export function getGreetingName(name: string | null | undefined, email: string | null | undefined): string {
  const names = name?.trim().split(/\s+/) ?? [];
  // A word with a dot is a title or an initial, as in "Dr. Martin Weiss".
  const firstName = names.find((word) => !word.endsWith('.')) ?? names[0];
  // A word also ends where a lower-case letter meets an upper-case one, or a letter meets a digit.
  return firstName || (/\p{Lu}*[\p{Ll}\p{Lo}\p{M}]+|\p{Lu}+|\p{N}+/u.exec(email ?? '')?.[0] ?? '');
}
