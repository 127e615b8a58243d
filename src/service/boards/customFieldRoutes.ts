import { isEqual } from 'es-toolkit';
import { z } from 'zod';
import { requireBoardRecord } from '../cards/cardRoutes';
import { gone, ServiceError } from '../http/ServiceError';
import { id, keyOf, plainObject, time } from '../kinds/RecordKind';
import { text } from '../kinds/texts';
import type { Service } from '../Service';
import { changedMeanwhile } from '../storage/Edition';
import { isRemoved } from '../storage/RecordChanges';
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
  nameUpdateTime: time.nullable().default(null),
  propertiesUpdateTime: time.nullable().default(null),
});

/** Routes for a board's custom field definitions. The fields' values on cards are written through sync. */
export function addCustomFieldRoutes({ routes, reader, database }: Service): void {
  routes.signedIn('POST', '/me/custom_fields/save', CustomField, (input, changes, { user, device }) => {
    const { id, nameUpdateTime, propertiesUpdateTime, ...field } = input;
    const board = requireBoard(changes, field.boardId, 'manage_custom_fields');
    const existing = changes.find('customField', id);
    if (existing && existing.scope !== board.key) throw new ServiceError(403, 'This ID is already in use');
    if (existing && isRemoved(existing)) throw gone('field');
    if (existing) {
      const { name, properties, position } = field;
      const seen = { name: nameUpdateTime ?? Infinity, properties: propertiesUpdateTime ?? Infinity };
      for (const key of ['name', 'properties'] as const) {
        const [time, writer] = existing.stamps[key] ?? existing.stamps[''] ?? [0, device];
        // The options that a device saved last may include another member's, which it hasn't received yet.
        const isSeen = seen[key] >= time || (key === 'name' && writer === device);
        // Otherwise of two members who edit the options at once, the second would delete those of the first.
        if (!isSeen && !isEqual(existing.data[key], field[key])) throw changedMeanwhile(existing.data);
      }
      changes.set(existing, { name, properties, position }, device);
    } else {
      changes.create('customField', id, keyOf('board', field.boardId), field, device);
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
