import { useI18n } from '../../../i18n/useI18n';
import { EXTERNAL_PROVIDERS } from '../../../model/config/EXTERNAL_PROVIDERS';
import type { MyDayObjectInfo } from '../../../model/records/MyDayEntryRecord';

/** The address comes from another service, so anything but a web address is ignored. */
export function getExternalCardUrl(objectInfo: MyDayObjectInfo | null | undefined): string | undefined {
  const url = objectInfo?.objectUrl;
  return url && /^https?:\/\//i.test(url) ? url : undefined;
}

/** Returns the names of the card's board and section, or null unless it has both. */
export function getExternalCardPath({ board, section }: MyDayObjectInfo): readonly string[] | null {
  const names = [board, section].map((place) => (place as { name?: unknown } | null | undefined)?.name);
  return names.every((name) => typeof name === 'string') ? names : null;
}

/** Returns an empty string for a provider that this version doesn't know. */
export function useProviderName(provider: string | undefined): string {
  const { formatMessage } = useI18n();
  const known = EXTERNAL_PROVIDERS.find((key) => key === provider);
  return known ? formatMessage(`_.external.${known}`) : '';
}
