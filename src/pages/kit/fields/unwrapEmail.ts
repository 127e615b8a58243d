/** Matches one address after a name, which may contain a comma. */
const NAMED_EMAIL = /^[^<>@]*<([^\s<>@]+@[^\s<>@]+)>[\s,;]*$/;

/**
 * Returns the address in `Ilse Maas <ilse@kiln.example>`, as mail programs copy it. Trims any other text, and removes
 * the comma or semicolon with which people end an address in a list.
 */
export function unwrapEmail(text: string): string {
  return NAMED_EMAIL.exec(text)?.[1] ?? text.trim().replace(/[\s,;]+$/, '');
}

/** What stands around the addresses in a list of recipients: `Ilse Maas <ilse@kiln.example>; jan@kiln.example`. */
const EMAIL_SEPARATORS = /[\s<>(),;:"[\]]+/;

/** Returns the addresses in a list of recipients, among words that are none. */
export function splitEmails(text: string): string[] {
  return text.split(EMAIL_SEPARATORS);
}
