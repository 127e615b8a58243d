/*
 * Creates and edits section records without writing to a store: callers pass in the current
 * sections and get the results back. Edits go through the updaters in `updates`, which are told
 * here what is particular to sections.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import { SectionRecord } from '../../../model/records/SectionRecord';
import { updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isSectionNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface NewSection {
  /** The existing sections of the board. */
  sections: Iterable<SectionRecord>;
  boardId: string;
  name: string;
  /**
   * Generated if left out.
   */
  id?: string;
}

interface SectionsUpdate {
  sections: ReadonlyMap<string, SectionRecord>;
  updates: Iterable<RecordEdit<'section'>>;
  clientSyncCounter: number;
}

/** Creates a section positioned after the board's other sections. Throws if the name is invalid. */
export function createSection({
  sections,
  boardId,
  name,
  id = createGlobalModelId('uuid4'),
}: NewSection): SectionRecord {
  assertNameValid('createSection', name, isSectionNameValid);
  // Only active sections count towards the new position, so an archived one further down has no
  // influence on it. The spread is needed because `sections` may be an iterable without a `filter`
  // method, such as a map's values.
  const active = [...sections].filter(({ status }) => status === SectionStatus.ACTIVE);
  return SectionRecord.create({ id, boardId, name, position: getLastPosition(active), dirty: 1 });
}

export function updateSection(update: RecordUpdate<'section'>): SectionRecord {
  return updateRecord('section', update);
}

export function updateSections({ sections, ...batch }: SectionsUpdate): {
  sections: Map<string, SectionRecord>;
} {
  const rules = {
    caller: 'updateSections',
    noun: 'Section',
    update: updateSection,
    // Archived sections are the ones reported to `updateRecords` as frozen.
    isFrozen: (section: SectionRecord) => section.status === SectionStatus.ARCHIVED,
    isNameValid: isSectionNameValid,
  };
  return { sections: updateRecords(rules, { records: sections, ...batch }) };
}
