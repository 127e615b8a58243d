import { byPosition } from '../storage/positions';
import { isRemoved, type RecordChanges } from '../storage/RecordChanges';
import type { Question } from './answerTypes';
import type { Form } from './Form';

/** Lists the form's questions. Leaves out those whose custom field or choices the board no longer has. */
export function listQuestions(changes: RecordChanges, { boardId, config }: Form): Question[] {
  const board = changes.get('board', boardId);
  const { nameField, layout } = config;
  const name: Question = { ...toTexts(nameField), type: 'name', isRequired: true, choices: [] };
  const others = layout.flatMap(({ field, customFieldId, required, ...texts }): Question[] => {
    const question = { ...toTexts(texts), isRequired: required, choices: [] };
    if (field === 'tags') {
      const tags = changes.inScope(board.key, 'tag').sort(byPosition);
      const choices = tags.map(({ id, data }) => ({ id, name: String(data.name) }));
      return choices.length > 0 ? [{ ...question, type: field, choices }] : [];
    }
    if (field !== 'customField') return [{ ...question, type: field }];
    const customField = changes.find('customField', customFieldId);
    if (!customField || customField.scope !== board.key || isRemoved(customField)) return [];
    const { type, properties } = customField.data as {
      type: Question['type'];
      properties: { dropdownOptions?: Question['choices'] } | null;
    };
    const choices = properties?.dropdownOptions ?? [];
    return [{ ...question, type, choices, customFieldId: customField.id }];
  });
  return [name, ...others];
}

function toTexts({ id, alias, description, placeholder }: Form['config']['nameField']) {
  return { id, label: alias, description, placeholder };
}
