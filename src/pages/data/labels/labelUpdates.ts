import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';
import { DEFAULT_LABEL_COLOR, LabelRecord } from '../../../model/records/LabelRecord';
import { changeRecord } from '../updates/changeRecord';
import type { SyncUpdates } from '../updates/SyncUpdates';

type Labels = ReadonlyMap<string, LabelRecord>;

/** A label's state in the label editor. An ID that is not in the store creates a new label. */
export type LabelEdit = Pick<LabelRecord, 'id' | 'name' | 'color' | 'isDeleted'>;

type LabelField = {
  [Name in keyof LabelEdit]: readonly [key: Name, value: LabelEdit[Name]];
}[keyof LabelEdit];

enum CreateLabelErrorCode {
  EMPTY_NAME = 0,
  /** A label with the same name and colour already exists. */
  EXISTS = 1,
  UNKNOWN_COLOR = 2,
}

export class CreateLabelError extends Error {
  override readonly name = 'CreateLabelError';

  constructor(readonly code: CreateLabelErrorCode) {
    super(`createLabel(): ${CreateLabelErrorCode[code]}`);
  }
}

interface NewLabel {
  color?: string;
  name: string;
  labels: Labels;
  id?: string;
}

export function createLabel({
  color = DEFAULT_LABEL_COLOR,
  name: rawName,
  labels,
  id = createGlobalModelId(),
}: NewLabel): { label: LabelRecord; updates: SyncUpdates } {
  const name = rawName.normalize('NFC').trim();
  if (name === '') throw new CreateLabelError(CreateLabelErrorCode.EMPTY_NAME);
  for (const label of labels.values()) {
    if (label.color === color && label.name === name) throw new CreateLabelError(CreateLabelErrorCode.EXISTS);
  }
  if (!(LABEL_COLORS as readonly string[]).includes(color)) {
    throw new CreateLabelError(CreateLabelErrorCode.UNKNOWN_COLOR);
  }
  const label = LabelRecord.create({ id, color, name, dirty: 1 });
  return { label, updates: { label: [label] } };
}

/** Returns the same record if nothing changes or if the label is predefined, since those are read-only. */
export function updateLabel(
  label: LabelRecord,
  clientSyncCounter: number,
  fields: readonly LabelField[],
): LabelRecord {
  if (label.isPredefined) return label;
  return changeRecord('label', label, Object.fromEntries(fields), clientSyncCounter);
}

export function isLabelUpdateDifferent(label: LabelEdit, edit: LabelEdit): boolean {
  return label.color !== edit.color || label.isDeleted !== edit.isDeleted || label.name !== edit.name;
}

/** Returns the changed labels followed by the new ones. */
export function updateLabels({
  labelModelViews,
  store,
}: {
  labelModelViews: Iterable<LabelEdit>;
  store: { readonly label: Labels; readonly clientSyncCounter: number };
}): { label: LabelRecord[] } {
  const changed: LabelRecord[] = [];
  const created: LabelRecord[] = [];
  for (const { id, color, isDeleted, name } of labelModelViews) {
    const label = store.label.get(id);
    if (!label) {
      // Skip a label that was created and then deleted before the editor was saved.
      if (!isDeleted) created.push(LabelRecord.create({ id, color, name: name.normalize('NFC'), dirty: 1 }));
    } else if (isLabelUpdateDifferent(label, { id, color, isDeleted, name })) {
      changed.push(
        updateLabel(label, store.clientSyncCounter, [
          ['color', color],
          ['isDeleted', isDeleted],
          ['name', name],
        ]),
      );
    }
  }
  return { label: [...changed, ...created] };
}
