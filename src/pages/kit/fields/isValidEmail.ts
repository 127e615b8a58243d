/** A name, one @ and a domain with a dot: what a server could know, not whether it does. */
const EMAIL = /^[^\s@<>(),;:"[\]\\]+@[\p{L}\p{N}-]+(\.[\p{L}\p{N}-]+)*\.[\p{L}\p{N}-]{2,}$/u;

const MAX_LENGTH = 254;

export function isValidEmail(text: string): boolean {
  return text.length <= MAX_LENGTH && EMAIL.test(text);
}
