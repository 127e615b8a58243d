import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { DEFAULT_LABEL_COLOR, type LabelRecord } from '../../../model/records/LabelRecord';

/** The label fields that the picker returns on save. */
export type LabelUpdate = Pick<LabelRecord, 'id' | 'color' | 'isDeleted' | 'isPredefined' | 'name'>;

/** The picker's working copy of a label. */
export interface LabelModelView extends LabelUpdate {
  readonly isNew: boolean;
  readonly isSelected: boolean;
}

export function toLabelUpdate({ id, color, isDeleted, isPredefined, name }: LabelUpdate): LabelUpdate {
  return { id, color, isDeleted, isPredefined, name };
}

export function mapLabelModelView(label: LabelUpdate, selectedIds: ReadonlySet<string>): LabelModelView {
  return { ...toLabelUpdate(label), isNew: false, isSelected: selectedIds.has(label.id) };
}

export function createEmptyNewLabelModelView(): LabelModelView {
  return {
    id: createGlobalModelId(),
    color: DEFAULT_LABEL_COLOR,
    isDeleted: false,
    isNew: true,
    isPredefined: false,
    isSelected: true,
    name: '',
  };
}

/** Whether another label has the same colour and name. Names are compared case-sensitively. */
export function isDuplicateLabel(label: LabelUpdate, labels: readonly LabelUpdate[]): boolean {
  const normalize = ({ name }: LabelUpdate) => name.trim().normalize('NFC');
  return labels.some(
    (other) =>
      other.id !== label.id &&
      !other.isDeleted &&
      other.color === label.color &&
      normalize(other) === normalize(label),
  );
}

/**
 * Returns only the labels that the picker created or changed. Writing the unchanged labels too would
 * overwrite edits that another device made while the picker was open.
 */
export function getChangedLabels(
  labelsUpdates: readonly LabelUpdate[],
  initialLabels: readonly LabelUpdate[],
): LabelUpdate[] {
  const initialById = new Map(initialLabels.map((label) => [label.id, label]));
  return labelsUpdates.filter(({ id, color, isDeleted, name }) => {
    const initial = initialById.get(id);
    return !initial || initial.color !== color || initial.isDeleted !== isDeleted || initial.name !== name;
  });
}
