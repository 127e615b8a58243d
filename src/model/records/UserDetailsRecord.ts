import { areNullableObjectsShallowEqual } from '../../base/areObjectsShallowEqual';
import type { FieldsOf } from './field';
import { RecordUtils } from './RecordUtils';
import { UserSettingsRecord } from './UserSettingsRecord';
import { userFields } from './userFields';

export interface WhatsappConnection {
  readonly isReminders: boolean;
  /** The language of the WhatsApp messages. */
  readonly language: string;
}

export interface WorkspaceWhatsappConnection extends WhatsappConnection {
  readonly isUserUpdates: boolean;
  readonly isBoardUpdates: boolean;
}

/** The signed-in user as held by the session. This is plain data; change it only through `edit`. */
export interface UserDetailsRecord extends FieldsOf<typeof userFields> {
  readonly whatsapp: WhatsappConnection | null;
  readonly workspaceWhatsapp: WorkspaceWhatsappConnection | null;
  readonly webConfig: UserSettingsRecord | null;
}

const UPDATABLE_NAMES = [
  'name',
  'profilePicture',
  'completedCounter',
  'firstDayOfWeek',
  'webConfig',
  'myDayConfig',
  'myDaySuggestionFilters',
] as const;

/** `webConfig` contains only the changed settings. Every other field is replaced whole. */
export type UserDetailsUpdates = Partial<
  Pick<UserDetailsRecord, Exclude<(typeof UPDATABLE_NAMES)[number], 'webConfig'>> & {
    readonly webConfig: Partial<UserSettingsRecord>;
  }
>;

type Source = { readonly [Name in keyof UserDetailsRecord]?: UserDetailsRecord[Name] | undefined };

export function getSerializeWhatsappValue(value: WhatsappConnection | null): WhatsappConnection | null {
  return value && { isReminders: value.isReminders, language: value.language };
}

export function getSerializeWhatsappWorkspaceValue(
  value: WorkspaceWhatsappConnection | null,
): WorkspaceWhatsappConnection | null {
  return (
    value && {
      isReminders: value.isReminders,
      isUserUpdates: value.isUserUpdates,
      isBoardUpdates: value.isBoardUpdates,
      language: value.language,
    }
  );
}

export function getSerializeWebConfigValue(
  value: Partial<UserSettingsRecord> | null | undefined,
): UserSettingsRecord | null {
  return value ? UserSettingsRecord.create(value) : null;
}

/** The fields whose values are objects. They are compared shallowly and normalised when written. */
const serializers = {
  whatsapp: getSerializeWhatsappValue,
  workspaceWhatsapp: getSerializeWhatsappWorkspaceValue,
  webConfig: getSerializeWebConfigValue,
};

const serializedNames = Object.keys(serializers) as (keyof typeof serializers)[];

const defaults = Object.fromEntries([
  ...Object.entries(userFields).map(([name, { initial }]) => [name, initial]),
  ...serializedNames.map((name) => [name, null]),
]) as UserDetailsRecord;

const names = Object.keys(defaults) as (keyof UserDetailsRecord)[];

/** The service doesn't send these with the user's details. */
const localNames: ReadonlySet<string> = new Set(['dirty', 'activeTimeTracker']);

const getDefaultProperty = RecordUtils.createGetDefaultProperty(defaults);

function getSerializedValue(name: keyof UserDetailsRecord, value: unknown): unknown {
  const serialize = serializers[name as keyof typeof serializers] as
    | ((value: unknown) => unknown)
    | undefined;
  return serialize ? serialize(value) : value;
}

function write(target: UserDetailsRecord, name: keyof UserDetailsRecord, value: unknown): void {
  (target as { -readonly [Name in keyof UserDetailsRecord]: unknown })[name] = value;
}

function create(source?: Source | null): UserDetailsRecord {
  return Object.fromEntries(
    names.map((name) => [
      name,
      getSerializedValue(name, getDefaultProperty(name, source as UserDetailsRecord)),
    ]),
  ) as unknown as UserDetailsRecord;
}

function isKeyEqual<Name extends keyof UserDetailsRecord>(
  target: UserDetailsRecord,
  name: Name,
  value: UserDetailsRecord[Name],
): boolean {
  return (
    RecordUtils.isEqual(target[name], value) ||
    (name in serializers && areNullableObjectsShallowEqual(target[name] as object, value as object))
  );
}

/** Mutates `target`, which should be the copy that `edit` passes. */
function set<Name extends keyof UserDetailsRecord>(
  target: UserDetailsRecord,
  name: Name,
  value: UserDetailsRecord[Name],
): void {
  if (!isKeyEqual(target, name, value)) write(target, name, getSerializedValue(name, value));
}

/** Copies the details from the service into `target`, which should be the copy that `edit` passes. */
function merge(target: UserDetailsRecord, source: UserDetailsRecord): void {
  for (const name of names) {
    if (name in serializers) set(target, name, source[name]);
    else if (!localNames.has(name)) write(target, name, source[name]);
  }
}

/** Applies the updates to `target`, which should be the copy that `edit` passes. */
function update(target: UserDetailsRecord, { webConfig, ...others }: UserDetailsUpdates): void {
  const values = {
    ...others,
    ...(webConfig && { webConfig: UserSettingsRecord.create({ ...target.webConfig, ...webConfig }) }),
  };
  for (const name of UPDATABLE_NAMES) {
    if (values[name] !== undefined) set(target, name, values[name]);
  }
}

/** Returns a copy that `change` has changed, or the same object if no field differs. */
function edit(details: UserDetailsRecord, change: (copy: UserDetailsRecord) => void): UserDetailsRecord {
  const copy = { ...details };
  change(copy);
  return names.every((name) => copy[name] === details[name]) ? details : copy;
}

export const UserDetailsRecord = { create, edit, isKeyEqual, set, merge, update };
