/*
 * Stores two rules for the board named Spring collection, one in the name of the user and one in
 * that of the first colleague. The board, sections and tags are found by name, and the rules keep
 * the ids that these lookups return.
 */
import { randomUUID } from 'node:crypto';
import type { Automation } from '../automations/automation';
import { DocumentStore } from '../storage/DocumentStore';
import type { DemoAccount } from './DemoAccount';

/**
 * Adds automations to the first demo board. They would also run for the cards that the other seeds create, so
 * this must run after those have been saved.
 */
export function seedAutomations({ service, workSpace }: Pick<DemoAccount, 'service' | 'workSpace'>): void {
  const automations = new DocumentStore<Automation>(service.database, 'automation');
  // The user is the first member and the first colleague the second, as `fillDemoAccount` lists
  // them.
  const [nora = '', ilse = ''] = workSpace.memberIds;
  service.records.write(null, (changes) => {
    const board = changes
      .childrenOf(changes.get('space', workSpace.id), 'board')
      .find(({ data }) => data.name === 'Spring collection');
    if (!board) throw new Error('The demo has no board for the automations');
    // Names must match those in `seedBoards` exactly; a renamed section or tag stops the seeding
    // with an error rather than leaving a rule without a target.
    const find = (kind: 'section' | 'tag', name: string) => {
      const record = changes.inScope(board.key, kind).find(({ data }) => data.name === name);
      if (!record) throw new Error(`The demo has no ${kind} named "${name}"`);
      return record.id;
    };
    const add = (publicUserId: string, rule: Pick<Automation, 'trigger' | 'actions' | 'names'>) => {
      const id = randomUUID();
      automations.save(board.key, id, { id, creationDate: changes.time, publicUserId, ...rule });
    };
    const photos = find('section', 'Photos');
    const shape = find('section', 'Shape');
    const catalogue = find('tag', 'catalogue');
    const rework = find('tag', 'rework');
    // `names` maps the ids used in the rule to their names, so the ids and the names have to be
    // changed together.
    add(nora, {
      trigger: { type: 'card_moved_sections', filterConfig: { sectionId: [photos] } },
      actions: [{ type: 'add_tags', tags: [catalogue] }],
      names: { [photos]: 'Photos', [catalogue]: 'catalogue' },
    });
    add(ilse, {
      trigger: { type: 'card_tag_added', filterConfig: { tagId: [rework] } },
      actions: [{ type: 'move_section', sectionId: shape }, { type: 'remove_due_date' }],
      names: { [rework]: 'rework', [shape]: 'Shape' },
    });
  });
}
