import { z } from 'zod';
import { FormStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';

const text = z.string();

/** The texts of a question that a visitor sees. */
const questionTexts = { id, alias: text, description: text.default(''), placeholder: text.default('') };

/** A form as clients save it. Fields that the service doesn't use are stored unchanged. */
export const Form = z.looseObject({
  id,
  boardId: id,
  name: text,
  status: z.enum(FormStatus),
  /** See `Edition`. Missing in a new form. */
  revision: z.number().optional(),
  config: z.looseObject({
    nameField: z.looseObject(questionTexts),
    description: text.default(''),
    confirmationMessage: text.default(''),
    logoImage: text.default(''),
    heroImage: text.default(''),
    /** In epoch milliseconds. */
    expirationTime: z.number().optional(),
    targetSectionId: text.default(''),
    layout: z.array(
      z.looseObject({
        ...questionTexts,
        field: z.enum(['dueDate', 'startDate', 'note', 'tags', 'files', 'customField']),
        customFieldId: id.optional(),
        required: z.boolean(),
      }),
    ),
  }),
});
export type Form = z.output<typeof Form>;
