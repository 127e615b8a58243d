import { expect, test } from 'vitest';
import { UserSettingsTheme } from '../enums/UserSettingsTheme';
import { UserDetailsRecord } from './UserDetailsRecord';
import { UserSettingsRecord } from './UserSettingsRecord';

const whatsapp = { isReminders: true, language: 'en' };
const webConfig = UserSettingsRecord.create({ theme: UserSettingsTheme.DARK });
const details = UserDetailsRecord.create({ id: 'a', name: 'Ada', whatsapp, webConfig, dirty: 1 });

test('drops unknown fields from connections and fills in default settings', () => {
  const foreign = { isReminders: true, language: 'en', phone: '1' };
  const created = UserDetailsRecord.create({ whatsapp: foreign, webConfig });
  expect(created.whatsapp).toEqual(whatsapp);
  expect(created.webConfig).toMatchObject({
    theme: UserSettingsTheme.DARK,
    language: 'en',
    defaultView: 'lastviewed',
    voiceEnabled: true,
  });
  expect(created).toMatchObject({ id: '', workspaceWhatsapp: null, completedCounter: null, dirty: 0 });
});

test('merging equal details returns the same object', () => {
  // Each response contains new objects even if the values are the same.
  const response = { ...details, whatsapp: { ...whatsapp }, webConfig: UserSettingsRecord.create(webConfig) };
  expect(UserDetailsRecord.edit(details, (copy) => UserDetailsRecord.merge(copy, response))).toBe(details);
});

test('a merge overwrites the fields from the service and keeps local-only fields', () => {
  const response = UserDetailsRecord.create({ id: 'a', name: 'Grace', whatsapp, webConfig: null });
  const merged = UserDetailsRecord.edit(details, (copy) => UserDetailsRecord.merge(copy, response));
  expect(merged).toMatchObject({ name: 'Grace', webConfig: null, dirty: 1 });
  expect(merged.whatsapp).toBe(details.whatsapp);
});

test('compares settings shallowly', () => {
  const isEqual = (value: UserSettingsRecord | null) =>
    UserDetailsRecord.isKeyEqual(details, 'webConfig', value);
  expect(isEqual(UserSettingsRecord.create(webConfig))).toBe(true);
  expect(isEqual(UserSettingsRecord.create({ ...webConfig, fcmTokens: [] }))).toBe(false);
  expect(isEqual(null)).toBe(false);
});
