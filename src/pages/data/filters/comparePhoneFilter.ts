import { parsePhoneNumberFromString } from 'libphonenumber-js/max';

const toDigits = (text: string) => text.replace(/\D/g, '');

/** Compares with a number that people may type as they dial it at home. Undefined for what is no such comparison. */
export function comparePhoneFilter(operator: string, field: string, filter: string): boolean | undefined {
  const [text, wanted] = [field.toLowerCase(), filter.toLowerCase()];
  const isNational = wanted.startsWith('0');
  switch (operator) {
    case 'eq':
      return isNational ? getNationalDigits(text) === toDigits(wanted) : text === wanted;
    case 'contains': {
      if (text.includes(wanted)) return true;
      const digits = toDigits(wanted).replace(/^0+/, '');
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
