import { parsePhoneNumberFromString } from 'libphonenumber-js/max';

const toDigits = (text: string) => text.replace(/\D/g, '');

/**
 * Compares a phone number with a filter value, which may be in national format (with a leading 0). Returns
 * undefined for operators that need no phone-specific handling.
 */
export function comparePhoneFilter(operator: string, field: string, filter: string): boolean | undefined {
  const [text, query] = [field.toLowerCase(), filter.toLowerCase()];
  const isNational = query.startsWith('0');
  switch (operator) {
    case 'eq':
      return isNational ? getNationalDigits(text) === toDigits(query) : text === query;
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
