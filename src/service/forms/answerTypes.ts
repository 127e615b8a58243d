import { html } from 'hono/html';
import { type CountryCode, parsePhoneNumberFromString } from 'libphonenumber-js/min';
import { z } from 'zod';
import { cleanDecimalText, parseDecimal } from '../../base/decimalText';
import { parseDuration } from '../../base/parseDuration';
import { parseMoney } from '../../base/parseMoney';

/** Thrown if a visitor's input is invalid. The form displays the message. */
export class AnswerError extends Error {}

/** A question of a form, with what the visitor can choose from. */
export interface Question {
  readonly id: string;
  readonly type: keyof typeof ANSWER_TYPES;
  readonly label: string;
  readonly description: string;
  readonly placeholder: string;
  readonly isRequired: boolean;
  readonly choices: readonly { readonly id: string; readonly name: string }[];
  /** The board's custom field that stores the visitor's input. Other input is stored in the card's own fields. */
  readonly customFieldId?: string;
  /** The currency that is selected at first. */
  readonly currency?: string;
}

type Html = ReturnType<typeof html>;

interface AnswerType {
  /** Whether the question has several controls, which need a group instead of a label. */
  readonly isGroup?: boolean;
  /** The first control is named after the question's ID, and a second one `getUnitName(question)`. */
  render(question: Question): Html;
  /**
   * Converts the entered text to the stored value. `unit` is the text of the second control, and `locale` the visitor's.
   */
  read(text: string, question: Question, unit: string, locale: string): unknown;
}

/** The client's limits. It can't edit cards with longer texts. */
const MAX_NAME_LENGTH = 1000;
const MAX_NOTE_LENGTH = 50_000;
const MAX_TEXT_LENGTH = 1000;

const DURATION_UNITS = ['minutes', 'hours', 'days', 'weeks'];
const RATINGS = [1, 2, 3, 4, 5].map((rating) => ({ id: String(rating), name: '★'.repeat(rating) }));

/** Renders the control of each type of question and converts its input. `readAnswers` handles uploaded files. */
const ANSWER_TYPES = {
  name: createTextType('text', MAX_NAME_LENGTH, (text) => text),
  note: {
    render: (question) =>
      html`<textarea ${attributesOf(question)} rows="5" maxlength="${MAX_NOTE_LENGTH}" dir="auto"></textarea>`,
    read: (text) => limit(text, MAX_NOTE_LENGTH),
  },
  dueDate: createDateType((date) => date),
  startDate: createDateType((date) => date),
  tags: {
    isGroup: true,
    render: ({ id, choices }) =>
      html`${choices.map(
        (tag) =>
          html`<label class="choice"><input type="checkbox" name="${id}" value="${tag.id}" /><bdi>${tag.name}</bdi></label>`,
      )}`,
    read: (id, { choices }) => findChoice(id, choices),
  },
  files: {
    render: (question) => html`<input ${attributesOf(question)} type="file" multiple />`,
    read: () => null,
  },
  TEXT: createTextType('text', MAX_TEXT_LENGTH, (text) => ({ text })),
  EMAIL: createTextType('email', 254, (email) => {
    if (!z.email().safeParse(email).success) throw new AnswerError('Enter a complete e-mail address.');
    return { email };
  }),
  LINK: {
    // Browsers refuse addresses without "https://" in a field of the type "url".
    render: (question) =>
      html`<input ${attributesOf(question)} type="text" inputmode="url" maxlength="2000" dir="ltr" />`,
    read: (text) => {
      const link = limit(text, 2000);
      const address = /^[^\s/:@]+\.[^\s/:@]+(?:$|[/:?#])/.test(link) ? `https://${link}` : link;
      // Other schemes could run a script when a member opens the link.
      const url = URL.canParse(address) ? new URL(address) : null;
      if (!url || !['http:', 'https:'].includes(url.protocol))
        throw new AnswerError('Enter a complete web address, such as https://example.com.');
      return { displayName: link, url: url.href };
    },
  },
  LOCATION: createTextType('text', MAX_TEXT_LENGTH, (displayName) => ({ displayName })),
  PHONE: createTextType('tel', 40, (text, locale) => {
    const defaultCountry = new Intl.Locale(locale).maximize().region as CountryCode;
    const number = parsePhoneNumberFromString(text.replace(/^00/, '+'), { defaultCountry, extract: false });
    // The client can't store an extension.
    if (number?.isValid() && !number.ext) return { phone: number.number };
    const phone = text.replace(/[\s().-]/g, '').replace(/^00/, '+');
    if (!/^\+[1-9]\d{6,14}$/.test(phone))
      throw new AnswerError('Enter the complete number with its area code, and nothing else.');
    return { phone };
  }),
  DATE: createDateType((date) => ({ date })),
  NUMBER: {
    // The phone's keyboard for decimals may have no minus.
    render: (question) => renderNumberField(question, 'text'),
    read: (text, question, _unit, locale) => {
      if (hasOtherUnit(text, question)) throw new AnswerError('Enter the number without a unit.');
      return { number: toNumber(text, locale) };
    },
  },
  CURRENCY: {
    render: (question) =>
      html`<span class="pair">
        ${renderNumberField(question)}
        ${renderUnits(question, 'Currency', Intl.supportedValuesOf('currency'), question.currency ?? 'USD')}
      </span>`,
    read: (text, _, currency, locale) => {
      if (!Intl.supportedValuesOf('currency').includes(currency)) throw new AnswerError('Choose a currency.');
      const money = parseMoney(text, currency, locale);
      if (!money) throw new AnswerError('Enter a valid number.');
      return money;
    },
  },
  DURATION: {
    render: (question) =>
      html`<span class="pair">
        ${renderNumberField(question)}
        ${renderUnits(question, 'Unit', DURATION_UNITS, 'hours')}
      </span>`,
    read: (text, _, unit, locale) => {
      if (!DURATION_UNITS.includes(unit)) throw new AnswerError('Choose a unit.');
      const duration = parseDuration(text, unit, locale);
      if (!duration || duration.amount < 0) throw new AnswerError('Enter a valid number.');
      return duration;
    },
  },
  DROPDOWN: {
    render: (question) => renderSelect(question, question.choices),
    read: (id, { choices }) => ({ dropdownOption: findChoice(id, choices) }),
  },
  RATING: {
    render: (question) => renderSelect(question, RATINGS),
    read: (id) => ({ rating: Number(findChoice(id, RATINGS)) }),
  },
  PROGRESS: {
    render: (question) =>
      html`<span class="pair">
        <input ${attributesOf(question)} type="range" min="0" max="100" step="5" value="0" />
        <output for="${question.id}">0%</output>
      </span>`,
    // An untouched slider is at 0, which means that there is no answer, unless one is required.
    read: (text, { isRequired }) => {
      const progress = Math.round(toNumber(text, 'en', 0, 100) / 5) * 5;
      return progress === 0 && !isRequired ? null : { progress };
    },
  },
} satisfies Record<string, AnswerType>;

export function getAnswerType({ type }: Question): AnswerType {
  return ANSWER_TYPES[type];
}

export function getUnitName({ id }: Question): string {
  return `${id}.unit`;
}

export function getHintId({ id }: Question): string {
  return `${id}.hint`;
}

function createTextType(
  type: string,
  maxLength: number,
  toValue: (text: string, locale: string) => unknown,
): AnswerType {
  return {
    render: (question) =>
      html`<input ${attributesOf(question)} type="${type}" maxlength="${maxLength}" dir="auto" />`,
    read: (text, _question, _unit, locale) => toValue(limit(text, maxLength), locale),
  };
}

function createDateType(toValue: (date: string) => unknown): AnswerType {
  return {
    render: (question) => html`<input ${attributesOf(question)} type="date" max="9999-12-31" />`,
    read: (date) => {
      if (!z.iso.date().safeParse(date).success) throw new AnswerError('Enter a complete date.');
      return toValue(date);
    },
  };
}

/** The attributes that all controls need, except for the checkboxes of a group. */
function attributesOf(question: Question): Html {
  const { id, placeholder, isRequired } = question;
  return html`id="${id}" name="${id}" placeholder="${placeholder}" aria-describedby="${getHintId(question)}"
  ${isRequired ? 'required' : ''}`;
}

/** A field of the type "number" drops commas in some languages, which would turn "12,50" into 1250. */
function renderNumberField(question: Question, keyboard = 'decimal'): Html {
  return html`<input ${attributesOf(question)} type="text" inputmode="${keyboard}" />`;
}

function renderSelect(question: Question, choices: Question['choices']): Html {
  return html`<select ${attributesOf(question)}>
    <option value="">${question.placeholder}</option>
    ${choices.map(({ id, name }) => html`<option value="${id}">${name}</option>`)}
  </select>`;
}

function renderUnits(question: Question, label: string, units: readonly string[], initial: string): Html {
  return html`<select name="${getUnitName(question)}" aria-label="${question.label}: ${label}">
    ${units.map((unit) => html`<option ${unit === initial ? 'selected' : ''}>${unit}</option>`)}
  </select>`;
}

function limit(text: string, maxLength: number): string {
  if (text.length > maxLength) throw new AnswerError(`Use at most ${maxLength} characters.`);
  return text;
}

const MEASURES = [
  'min mins minute minutes',
  'h hr hrs hour hours',
  'day days',
  'wk wks week weeks',
  'month months',
  'yr yrs year years',
  'km kms kilometre kilometres kilometer kilometers',
  'mi mile miles',
  'm metre metres meter meters',
  'cm centimetre centimetres centimeter centimeters',
  'ft foot feet',
  'kg kilo kilos kilogram kilograms',
  'lb lbs pound pounds',
].map((names) => names.split(' '));

/** Whether the number has a unit that the question doesn't ask for, as with "1 hr" for "Minutes each way". */
function hasOtherUnit(text: string, { label, description }: Question): boolean {
  const unit = /\d\s*(\p{L}+)\.?\s*$/u.exec(text)?.[1]?.toLowerCase() ?? '';
  const names = MEASURES.find((measure) => measure.includes(unit));
  const asked = `${label} ${description}`.toLowerCase().split(/[^\p{L}]+/u);
  return names !== undefined && !names.some((name) => asked.includes(name));
}

function toNumber(text: string, locale: string, min = -Infinity, max = Infinity): number {
  const number = parseDecimal(cleanDecimalText(text), locale);
  if (number === null || number < min || number > max) throw new AnswerError('Enter a valid number.');
  return number;
}

function findChoice(id: string, choices: Question['choices']): string {
  if (!choices.some((choice) => choice.id === id))
    throw new AnswerError('This choice no longer exists. Reload the page.');
  return id;
}
