/*
 * Works out which card properties and custom fields of a board have no question in the given
 * layout yet, and builds the question for a chosen one. Both lists are derived from `layout` on
 * each render, so an entry disappears once the caller has put its question there. `createQuestion`
 * just returns the new question and stores nothing.
 */
import { useAtomValue } from 'jotai';
import { useI18n } from '../../../../../i18n/useI18n';
import {
  BOARD_FORM_FIELD_TYPES,
  type BoardFormFieldType,
} from '../../../../../model/config/BOARD_FORM_FIELD_TYPES';
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';
import { customFieldSelectors } from '../../../../data/customFields/customFieldSelectors';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { getFieldPlaceholder } from '../../../../data/forms/boardFormChanges';
import { useQuestionKindName } from '../questions/questionKinds';

/** Something that a card can store and that the form doesn't ask for yet. */
export interface FormComponent {
  readonly key: string;
  readonly field: BoardFormFieldType;
  readonly customField?: CustomFieldRecord;
  readonly name: string;
}

/** Returns what can still be added to the form, and a function that turns it into a question. */
export function useFormComponents(boardId: string, layout: readonly BoardFormField[]) {
  const { formatMessage } = useI18n();
  const getName = useQuestionKindName();
  const { list, dictionary } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  // The name is left out even if the layout lacks it, and custom fields are listed singly below
  // instead of as one generic entry.
  const properties = BOARD_FORM_FIELD_TYPES.filter(
    (type) => type !== 'customField' && type !== 'name' && !layout.some(({ field }) => field === type),
  ).map((field): FormComponent => ({ key: field, field, name: getName({ field }) }));
  // Compared by id, so a renamed field still counts as asked for.
  const customFields = list
    .filter(({ id }) => !layout.some(({ customFieldId }) => customFieldId === id))
    .map(
      (customField): FormComponent => ({
        key: customField.id,
        field: 'customField',
        customField,
        name: customField.name,
      }),
    );

  const createQuestion = ({ field, customField, name }: FormComponent): BoardFormField => {
    // The custom field's own type picks the placeholder, because `field` is the same 'customField'
    // for all of them.
    const placeholder = getFieldPlaceholder(customField?.type ?? field);
    return {
      id: crypto.randomUUID(),
      field,
      ...(customField && { customFieldId: customField.id }),
      alias: name,
      required: false,
      ...(placeholder && { placeholder: formatMessage(placeholder) }),
    };
  };
  return { properties, customFields, customFieldsById: dictionary, createQuestion };
}
