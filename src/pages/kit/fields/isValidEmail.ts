/** Checks only the syntax: a local part, one "@" and a domain that contains a dot. */
const EMAIL = /^[^\s@<>(),;:"[\]\\]+@[\p{L}\p{N}-]+(\.[\p{L}\p{N}-]+)*\.[\p{L}\p{N}-]{2,}$/u;

const MAX_LENGTH = 254;

export function isValidEmail(text: string): boolean {
  return text.length <= MAX_LENGTH && EMAIL.test(text);
}
