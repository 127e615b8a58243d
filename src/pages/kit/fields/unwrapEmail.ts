/** Matches one address after a name, which may contain a comma. */
const NAMED_EMAIL = /^[^<>@]*<([^\s<>@]+@[^\s<>@]+)>[\s,;]*$/;

/** Returns the address in `Ilse Maas <ilse@kiln.example>`, as mail programs copy it. Trims any other text. */
export function unwrapEmail(text: string): string {
  return NAMED_EMAIL.exec(text)?.[1] ?? text.trim();
}
