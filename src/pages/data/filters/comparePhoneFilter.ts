import { parsePhoneNumberFromString } from 'libphonenumber-js/max';

const toDigits = (text: string) => text.replace(/\D/g, '');

/** Numbers are stored without the spaces, brackets and dashes with which they are shown. */
const toStoredForm = (text: string) => text.toLowerCase().replace(/[\s()./-]/g, '');

/**
 * Compares a phone number with a filter value, which may be in national format, and written as the number is shown.
 * Returns undefined for operators that need no phone-specific handling.
 */
export function comparePhoneFilter(operator: string, field: string, filter: string): boolean | undefined {
  const text = toStoredForm(field);
  const query = toStoredForm(filter) || filter;
  const isNational = query.startsWith('0');
  switch (operator) {
    case 'eq':
      return text === query || getNationalDigits(text) === query;
    case 'contains': {
      if (text.includes(query)) return true;
      const digits = toDigits(query).replace(/^0+/, '');
      return isNational && digits !== '' && getNationalDigits(text).includes(digits);
    }
    case '!eq':
    case '!contains':
      return !comparePhoneFilter(operator.slice(1), field, filter);
    default:
      return undefined;
  }
}

function getNationalDigits(text: string): string {
  const number = parsePhoneNumberFromString(text);
  return toDigits(number?.isValid() ? number.formatNational() : text);
}
