import { produce } from 'immer';
import { expect, test } from 'vitest';
import { UserSettingsTheme } from '../enums/UserSettingsTheme';
import { UserDetailsRecord } from './UserDetailsRecord';
import { UserSettingsRecord } from './UserSettingsRecord';

const whatsapp = { isReminders: true, language: 'en' };
const webConfig = UserSettingsRecord.create({ theme: UserSettingsTheme.DARK });
const details = UserDetailsRecord.create({ id: 'a', name: 'Ada', whatsapp, webConfig, dirty: 1 });

test('connections and settings hold exactly their own fields', () => {
  const foreign = { isReminders: true, language: 'en', phone: '1' };
  const created = UserDetailsRecord.create({ whatsapp: foreign, webConfig });
  expect(created.whatsapp).toEqual(whatsapp);
  expect(created.webConfig).toMatchObject({
    theme: 2,
    language: 'en',
    defaultView: 'lastviewed',
    voiceEnabled: true,
  });
  expect(created).toMatchObject({ id: '', workspaceWhatsapp: null, completedCounter: null, dirty: 0 });
});

test('equal details from the service change nothing', () => {
  // The same values in new objects, as each answer brings them.
  const response = { ...details, whatsapp: { ...whatsapp }, webConfig: UserSettingsRecord.create(webConfig) };
  expect(produce(details, (draft) => UserDetailsRecord.merge(draft, response))).toBe(details);
});

test('a merge takes what the service knows and leaves the rest', () => {
  const response = UserDetailsRecord.create({ id: 'a', name: 'Grace', whatsapp, webConfig: null });
  const merged = produce(details, (draft) => UserDetailsRecord.merge(draft, response));
  expect(merged).toMatchObject({ name: 'Grace', webConfig: null, dirty: 1 });
  expect(merged.whatsapp).toBe(details.whatsapp);
});

test('settings are equal field by field, one level deep', () => {
  const isEqual = (value: UserSettingsRecord | null) =>
    UserDetailsRecord.isKeyEqual(details, 'webConfig', value);
  expect(isEqual(UserSettingsRecord.create(webConfig))).toBe(true);
  expect(isEqual(UserSettingsRecord.create({ ...webConfig, fcmTokens: [] }))).toBe(false);
  expect(isEqual(null)).toBe(false);
});
