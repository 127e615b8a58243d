import { randomUUID } from 'node:crypto';
import { Form } from '../forms/Form';
import { FormStatus } from '../kinds/enums';
import { DocumentStore } from '../storage/DocumentStore';
import type { DemoAccount } from './DemoAccount';

/** Adds a published form to the first demo board. */
export function seedForms({ service, changes, workSpace }: DemoAccount): void {
  const board = changes
    .childrenOf(changes.get('space', workSpace.id), 'board')
    .find(({ data }) => data.name === 'Spring collection');
  if (!board) throw new Error('The demo has no board for the form');
  const price = changes.inScope(board.key, 'customField').find(({ data }) => data.name === 'Price');
  const form = Form.parse({
    id: randomUUID(),
    boardId: board.id,
    name: 'Order a piece made for you',
    status: FormStatus.PUBLISHED,
    config: {
      description: 'Tell us what you have in mind. We answer within three days.',
      confirmationMessage: 'Thank you! We will write to you soon.',
      nameField: {
        id: randomUUID(),
        alias: 'What should we make?',
        defaultValue: '',
        placeholder: 'A bowl, a jar, a set of cups…',
      },
      defaultOwners: [],
      layout: [
        { field: 'dueDate', alias: 'When do you need it?', required: true, placeholder: 'Select date' },
        { field: 'customField', customFieldId: price?.id, alias: 'Your budget', required: false },
        {
          field: 'files',
          alias: 'Sketches or photos',
          description: 'A phone picture of a drawing is fine',
          required: false,
          placeholder: 'Upload files',
        },
      ].map((question) => ({ id: randomUUID(), ...question })),
    },
  });
  new DocumentStore<Form>(service.database, 'form').save(board.key, form.id, form);
}
