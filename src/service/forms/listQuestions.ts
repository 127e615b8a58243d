/*
 * Turns a stored form into the questions that can be asked right now, by combining its layout with
 * the board's current tags and custom fields. Reading the board each time means that renamed or
 * deleted choices take effect without saving the form again. Both the page and the check of the
 * answers can work from the resulting list, so a question that is left out here is neither shown
 * nor demanded.
 */
import { countBy, maxBy } from 'es-toolkit';
import { byPosition } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { Question } from './answerTypes';
import type { Form } from './Form';

/** Lists the form's questions. Leaves out those whose custom field or choices the board no longer has. */
export function listQuestions(changes: RecordChanges, { boardId, config }: Form): Question[] {
  const board = changes.get('board', boardId);
  const { nameField, layout } = config;
  // The card's name is configured apart from the layout, so it is put in front and is required
  // whatever the form says.
  const name: Question = { ...toTexts(nameField), type: 'name', isRequired: true, choices: [] };
  // flatMap lets an entry vanish by returning an empty list.
  const others = layout.flatMap(({ field, customFieldId, required, ...texts }): Question[] => {
    const question = { ...toTexts(texts), isRequired: required, choices: [] };
    if (field === 'tags') {
      const tags = changes.inScope(board.key, 'tag').sort(byPosition);
      const choices = tags.map(({ id, data }) => ({ id, name: String(data.name) }));
      return choices.length > 0 ? [{ ...question, type: field, choices }] : [];
    }
    if (field !== 'customField') return [{ ...question, type: field }];
    const customField = changes.find('customField', customFieldId);
    // A field of another board is treated like a deleted one. Dropping the question matters most
    // if it is required, because nobody could answer it.
    if (!customField || customField.scope !== board.key || isRemoved(customField)) return [];
    const { type, properties } = customField.data as {
      type: Question['type'];
      properties: { dropdownOptions?: Question['choices'] } | null;
    };
    const choices = properties?.dropdownOptions ?? [];
    // Counting goes through the values of the whole board, so it is done for amounts alone.
    const currency = type === 'CURRENCY' ? findCurrency(changes, customField) : undefined;
    return [{ ...question, type, choices, customFieldId: customField.id, ...(currency && { currency }) }];
  });
  return [name, ...others];
}

/** Returns the currency of most amounts in the field. */
function findCurrency(changes: RecordChanges, { id, scope }: StoredRecord): string | undefined {
  // Values that are null or have no currency contribute an empty list and thus aren't counted.
  const currencies = changes
    .inScope(scope, 'customFieldValue')
    .filter(({ data }) => data.customFieldId === id)
    .flatMap(({ data }) => (data.value as { currency?: string } | null)?.currency ?? []);
  const counts = Object.entries(countBy(currencies, (currency) => currency));
  // With two amounts in EUR and one in USD, the pairs are ['EUR', 2] and ['USD', 1], and the
  // result is "EUR". Without amounts there is no maximum, so the result is undefined.
  return maxBy(counts, ([, count]) => count)?.[0];
}

function toTexts({ id, alias, description, placeholder }: Form['config']['nameField']) {
  return { id, label: alias, description, placeholder };
}
