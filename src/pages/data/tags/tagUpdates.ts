/*
 * Builds new and changed tag records without writing them to the store, which is left to the
 * callers. Creation checks the name and picks a position here, while edits go through the shared
 * record helpers with the rules for tags.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { TeamsTagStatus } from '../../../model/enums/TeamsTagStatus';
import { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isTagNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface NewTag {
  boardId: string;
  name: string;
  color: string;
  /**
   * Must hold only tags of the board in `boardId`, because the new tag's position is computed from
   * them.
   */
  boardTags: ReadonlyMap<string, TeamsTagRecord>;
  id?: string;
}

interface TagsUpdate {
  tags: ReadonlyMap<string, TeamsTagRecord>;
  updates: Iterable<RecordEdit<'tag'>>;
  clientSyncCounter: number;
}

/** Creates a tag positioned after the board's other tags. Throws if the name is invalid. */
export function createTag({
  boardId,
  name,
  color,
  boardTags,
  id = createGlobalModelId('uuid4'),
}: NewTag): TeamsTagRecord {
  assertNameValid('createTag', name, isTagNameValid);
  const position = getLastPosition(boardTags.values());
  // `dirty: 1` marks the tag as a local change that the service hasn't confirmed yet.
  return TeamsTagRecord.create({ id, boardId, name, color, position, dirty: 1 });
}

export function updateTag(update: RecordUpdate<'tag'>): TeamsTagRecord {
  return updateRecord('tag', update);
}

/**
 * `deleteBoardTag` writes every tag in the returned map to the store.
 */
export function updateTags({ tags, ...batch }: TagsUpdate): { tags: Map<string, TeamsTagRecord> } {
  const rules = {
    caller: 'updateTags',
    noun: 'tag',
    update: updateTag,
    isFrozen: (tag: TeamsTagRecord) => tag.status === TeamsTagStatus.ARCHIVED,
    isNameValid: isTagNameValid,
  };
  return { tags: updateRecords(rules, { records: tags, ...batch }) };
}
