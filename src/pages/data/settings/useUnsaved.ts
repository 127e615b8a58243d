import { isEqual, isPlainObject } from 'es-toolkit';
import { useMemo } from 'react';
import { parseJson } from '../../../base/parseJson';
import { FIELD_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import type { UserSessionValues } from '../../auth/UserSessionStorageContext';
import { useUserSessionStorage, useUserSessionStorageValue } from './useUserSessionStorageValue';

type Drafts = Readonly<Record<string, unknown>>;

const readText = (storage: UserSessionValues) => storage.getString(FIELD_DRAFTS_USS_KEY);

function parseDrafts(text: string): Drafts {
  const drafts = text && parseJson(text);
  return isPlainObject(drafts) ? (drafts as Drafts) : {};
}

/**
 * Returns what was typed but can't be saved yet, such as half an address, and a function that keeps it on this
 * computer. It outlives the field, Velmo and the session. Null stands for nothing.
 */
export function useUnsaved<Value>(
  key: string | undefined,
): readonly [Value | null, (value: Value | null) => void] {
  const { userSessionStorage: storage } = useUserSessionStorage();
  const text = useUserSessionStorageValue(FIELD_DRAFTS_USS_KEY, readText);
  const unsaved = useMemo(() => (key && parseDrafts(text)[key]) || null, [key, text]);
  const keep = (value: Value | null) => {
    if (!key) return;
    const { [key]: last = null, ...others } = parseDrafts(readText(storage));
    if (isEqual(last, value)) return;
    const next = value === null ? others : { ...others, [key]: value };
    storage.setString(FIELD_DRAFTS_USS_KEY, JSON.stringify(next));
  };
  return [unsaved as Value | null, keep];
}
