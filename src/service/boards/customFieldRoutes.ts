import { z } from 'zod';
import { requireBoardRecord } from '../cards/cardRoutes';
import { ServiceError } from '../http/ServiceError';
import { id, keyOf, plainObject, text, time } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { requireBoard } from './access';

const CustomField = z.object({
  id,
  boardId: id,
  name: text,
  type: z.enum([
    'TEXT',
    'NUMBER',
    'CURRENCY',
    'DATE',
    'DROPDOWN',
    'EMAIL',
    'LINK',
    'LOCATION',
    'PHONE',
    'PROGRESS',
    'RATING',
    'DURATION',
  ]),
  properties: plainObject.nullable().default(null),
  creationDate: time.nullable().default(null),
  position: text.nullable().default(null),
});

/** Routes for a board's custom field definitions. The fields' values on cards are written through sync. */
export function addCustomFieldRoutes({ routes, reader, database }: Service): void {
  routes.signedIn('POST', '/me/custom_fields/save', CustomField, ({ id, ...field }, changes, { user }) => {
    const board = requireBoard(changes, field.boardId, 'manage_custom_fields');
    const existing = changes.find('customField', id);
    if (existing && existing.scope !== board.key) throw new ServiceError(403, 'This ID is already in use');
    if (existing) {
      const { name, properties, position } = field;
      changes.set(existing, { name, properties, position });
    } else {
      changes.create('customField', id, keyOf('board', field.boardId), field);
    }
    return () => reader.read(user, 'customField', id);
  });

  routes.signedIn('POST', '/me/custom_fields/delete', z.object({ id }), ({ id }, changes) => {
    const field = requireBoardRecord(changes, 'customField', id, 'manage_custom_fields');
    changes.remove(field);
    // Values have no deleted status to sync, so their rows are deleted. Clients drop them with the field.
    return () => {
      const sql = `DELETE FROM record WHERE scope = ? AND kind = 'customFieldValue' AND data ->> 'customFieldId' = ?`;
      database.run(sql, field.scope, id);
    };
  });
}
