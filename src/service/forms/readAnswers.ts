/*
 * Checks a submission question by question and collects values, files and error messages. Each
 * answer type parses its own text and throws an AnswerError if it can't; the loop turns that into
 * a message for the question and goes on, so a visitor sees the problems of several questions at
 * once. The order of the two dates is checked last, because it needs both results. A caller has to
 * look at `errors` first, as the other results are filled even if some answers failed.
 */
import { isBlankString } from '../../base/isBlankString';
import { isProgram } from '../files/uploadTypes';
import type { MultipartForm, UploadedFile } from '../http/readMultipart';
import { AnswerError, getAnswerType, getUnitName, type Question } from './answerTypes';

/** The size in bytes that all files of a submission can have together. */
export const MAX_FILES_SIZE = 25 * 1024 * 1024;

export interface Answers {
  /** The values to store, by question ID. Unanswered questions are left out. */
  readonly values: ReadonlyMap<string, unknown>;
  /**
   * Kept apart from `values`, so a files question has no entry there.
   */
  readonly files: readonly UploadedFile[];
  /** What the visitor must correct, by question ID. */
  readonly errors: Readonly<Record<string, string>>;
}

/** Checks and converts what a visitor has entered. The locale says how the visitor writes numbers. */
export function readAnswers(questions: readonly Question[], form: MultipartForm, locale: string): Answers {
  const values = new Map<string, unknown>();
  const errors: Record<string, string> = {};
  const files: UploadedFile[] = [];
  for (const question of questions) {
    const { id, type, isRequired } = question;
    try {
      const value = type === 'files' ? readFiles(form.getAll(id)) : readTexts(question, form, locale);
      const isEmpty = value === null || (Array.isArray(value) && value.length === 0);
      // Thrown inside the try block on purpose, so that it is reported like an answer that can't
      // be read.
      if (isEmpty && isRequired) throw new AnswerError('Please answer this question.');
      if (type === 'files') files.push(...(value as UploadedFile[]));
      else if (!isEmpty) values.set(id, value);
    } catch (error) {
      // Other errors are faults of the program and not of the visitor, so they are passed on.
      if (!(error instanceof AnswerError)) throw error;
      errors[id] = error.message;
    }
  }
  checkDateOrder(questions, values, errors);
  return { values, files, errors };
}

function readTexts(question: Question, form: MultipartForm, locale: string): unknown {
  const answerType = getAnswerType(question);
  // A text of nothing but spaces is dropped before it is parsed and so counts as unanswered.
  // "a\r\nb" becomes "a\nb".
  const texts = form
    .getAll(question.id)
    .filter((text) => typeof text === 'string')
    .map((text) => text.trim().replaceAll('\r\n', '\n'))
    .filter((text) => !isBlankString(text));
  const unit = String(form.get(getUnitName(question)) ?? '');
  const values = texts.map((text) => answerType.read(text, question, unit, locale));
  // Tags may be sent repeatedly and are stored once each. Other types use the first text, and null
  // stands for no answer.
  return question.type === 'tags' ? [...new Set(values)] : (values[0] ?? null);
}

function readFiles(entries: readonly (string | UploadedFile)[]): UploadedFile[] {
  // An empty file field sends one file without a name.
  const files = entries.filter((entry) => typeof entry !== 'string').filter(({ name }) => name !== '');
  // Exactly 26,214,400 bytes are still accepted.
  if (files.reduce((sum, { size }) => sum + size, 0) > MAX_FILES_SIZE)
    throw new AnswerError(`The files are too large. ${FILES_LIMIT_TEXT}`);
  const program = files.find(({ type }) => isProgram(type));
  if (program) throw new AnswerError(`Programs can't be sent: ${program.name}`);
  return files;
}

export const FILES_LIMIT_TEXT = `All files together can have up to ${MAX_FILES_SIZE / 1024 / 1024} MB.`;

function checkDateOrder(
  questions: readonly Question[],
  values: ReadonlyMap<string, unknown>,
  errors: Record<string, string>,
): void {
  // Either one is undefined if the form doesn't ask for that date, and then there is nothing to
  // compare.
  const [start, due] = (['startDate', 'dueDate'] as const).map((type) =>
    questions.find((question) => question.type === type),
  );
  if (!start || !due) return;
  const [startDate, dueDate] = [values.get(start.id), values.get(due.id)];
  // Dates such as "2027-03-02" sort as text in the order of time, so no parsing is needed. Equal
  // dates pass. An answer that failed earlier has no value, so its message isn't overwritten.
  if (startDate && dueDate && String(startDate) > String(dueDate))
    errors[start.id] = `This date must not be after “${due.label}”.`;
}
