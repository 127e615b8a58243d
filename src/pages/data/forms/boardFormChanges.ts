import { isEqual, pickBy } from 'es-toolkit';
import { isBlankString } from '../../../base/isBlankString';
import type { MessageId } from '../../../i18n/MessageId';
import type { BoardFormFieldType } from '../../../model/config/BOARD_FORM_FIELD_TYPES';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { FormStatus } from '../../../model/enums/FormStatus';
import type { BoardForm, BoardFormConfig, BoardFormField } from './BoardForm';

const PLACEHOLDERS = 'BoardFormEditor.form.placeholder';

const PLACEHOLDER_IDS: Readonly<Record<BoardFormFieldType | CustomFieldType, MessageId | null>> = {
  dueDate: `${PLACEHOLDERS}.date`,
  startDate: `${PLACEHOLDERS}.date`,
  note: `${PLACEHOLDERS}.note`,
  tags: `${PLACEHOLDERS}.tags`,
  files: `${PLACEHOLDERS}.files`,
  name: null,
  customField: null,
  [CustomFieldType.Text]: `${PLACEHOLDERS}.text`,
  [CustomFieldType.Number]: `${PLACEHOLDERS}.number`,
  [CustomFieldType.Date]: `${PLACEHOLDERS}.date`,
  [CustomFieldType.Dropdown]: `${PLACEHOLDERS}.dropdown`,
  [CustomFieldType.Phone]: `${PLACEHOLDERS}.phone`,
  [CustomFieldType.Currency]: `${PLACEHOLDERS}.currency`,
  [CustomFieldType.Link]: `${PLACEHOLDERS}.link`,
  [CustomFieldType.Progress]: `${PLACEHOLDERS}.progress`,
  [CustomFieldType.Rating]: `${PLACEHOLDERS}.rating`,
  [CustomFieldType.Location]: `${PLACEHOLDERS}.location`,
  [CustomFieldType.Email]: `${PLACEHOLDERS}.email`,
  [CustomFieldType.Duration]: null,
};

/** Returns the text that a new question shows in its empty input, or null if it has none. */
export function getFieldPlaceholder(type: BoardFormFieldType | CustomFieldType): MessageId | null {
  return PLACEHOLDER_IDS[type];
}

interface NewBoardForm {
  boardId: string;
  targetSectionId: string;
  /** The label of the question for the card's title. */
  nameAlias: string;
  createId: () => string;
}

export function createBoardForm({ boardId, targetSectionId, nameAlias, createId }: NewBoardForm): BoardForm {
  return {
    id: createId(),
    boardId,
    name: '',
    status: FormStatus.DRAFT,
    config: {
      confirmationMessage: '',
      nameField: { id: createId(), alias: nameAlias, description: '', defaultValue: '', placeholder: '' },
      logoImage: '',
      heroImage: '',
      description: '',
      targetSectionId,
      defaultOwners: [],
      layout: [],
    },
  };
}

/** Whether the form can be saved: it has a name, and each question has a label. */
export function isBoardFormValid({ name, config: { nameField, layout } }: BoardForm): boolean {
  return ![name, nameField.alias, ...layout.map(({ alias }) => alias ?? '')].some(isBlankString);
}

/** Inserts a question, or moves it if the layout has it already. */
export function placeQuestion(
  layout: readonly BoardFormField[],
  question: BoardFormField,
  index: number,
): readonly BoardFormField[] {
  const others = layout.filter(({ id }) => id !== question.id);
  return others.toSpliced(Math.max(0, index), 0, question);
}

/** Returns the saved form with the edits that were made after `sent` had been sent. */
export function keepLaterEdits(saved: BoardForm, sent: BoardForm, current: BoardForm): BoardForm {
  const edits = pickBy(
    current.config,
    (value, key) => !isEqual(value, sent.config[key as keyof BoardFormConfig]),
  );
  const name = current.name === sent.name ? saved.name : current.name;
  return { ...saved, name, config: { ...saved.config, ...edits } };
}
