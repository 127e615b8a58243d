import { randomUUID } from 'node:crypto';
import { deriveId } from '../../base/deriveId';
import { findFirstSection } from '../cards/findFirstSection';
import { toMimeType } from '../files/uploadTypes';
import type { Service } from '../Service';
import { positionAfterAll } from '../storage/positions';
import { LIVE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { Question } from './answerTypes';
import type { Form } from './Form';
import type { Answers } from './readAnswers';

export interface Submission {
  /** Chosen by the page, so that sending the same answers again doesn't create a second card. */
  readonly cardId: string;
  readonly questions: readonly Question[];
  readonly answers: Answers;
}

/** Returns the section for new cards, or undefined if the board has none. */
export function findTargetSection(
  changes: RecordChanges,
  { boardId, config }: Form,
): StoredRecord | undefined {
  const board = changes.get('board', boardId);
  const chosen = changes.find('section', config.targetSectionId);
  return chosen?.scope === board.key && chosen.state === LIVE ? chosen : findFirstSection(changes, board.key);
}

/** Creates a card from a visitor's answers, with its files and custom field values. */
export function createSubmittedCard(
  { files, origin }: Service,
  changes: RecordChanges,
  form: Form,
  section: StoredRecord,
  { cardId, questions, answers }: Submission,
): void {
  changes.source = `The form “${form.name}”`;
  const board = section.scope;
  const answered = questions.flatMap(({ id, type, customFieldId }) =>
    answers.values.has(id) ? [{ type, customFieldId, value: answers.values.get(id) }] : [],
  );
  changes.create('card', cardId, board, {
    ...Object.fromEntries(
      answered.flatMap(({ type, customFieldId, value }) => (customFieldId ? [] : [[type, value]])),
    ),
    sectionId: section.id,
    position: positionAfterAll(changes.childrenOf(section, 'card')),
  });
  for (const { customFieldId, value } of answered) {
    if (!customFieldId) continue;
    // The same ID that a client would use, so that a later edit changes this record.
    const id = deriveId('customFieldValue', cardId, customFieldId);
    changes.create('customFieldValue', id, board, { cardId, customFieldId, value });
  }
  for (const [index, file] of answers.files.entries()) {
    const { name: displayName, size: fileSize } = file;
    const mimeType = toMimeType(file.type);
    const key = files.reserve(displayName, mimeType);
    files.store(key, file);
    // Clients sort attachments by this date.
    const creationDate = changes.time + index;
    const url = `${origin}/files/${key}`;
    const attachment = { cardId, creationDate, displayName, fileSize, mimeType, url };
    changes.create('cardAttachment', randomUUID(), board, attachment);
  }
}
