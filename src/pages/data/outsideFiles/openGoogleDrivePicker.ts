/*
 * Loads Google's picker, gets a token through the desktop bridge, shows the picker and maps the
 * chosen documents to OutsideFiles. The order matters: the builder needs both the loaded API and
 * the token. The signal is checked between these steps and listened to once the picker exists.
 */
import type { VelmoDesktopBridge as Bridge } from '../../../bridge/createVelmoDesktopBridge';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { AuthGoogleScope } from '../../../model/enums/AuthGoogleScope';
import { getOutsideGlobal, loadOutsideScript } from './loadOutsideScript';
import type { OutsideFile } from './OutsideFile';

declare const VelmoDesktopBridge: Bridge;

interface Gapi {
  load(name: string, handlers: { callback(): void; onerror(error: unknown): void }): void;
}

interface PickerResult {
  action: string;
  docs?: { url?: string; name?: string; embedUrl?: string; mimeType?: string; sizeBytes?: number }[];
}

interface PickerBuilder {
  addView(view: unknown): this;
  setOAuthToken(token: string): this;
  enableFeature(feature: string): this;
  setLocale(locale: string): this;
  setCallback(callback: (result: PickerResult) => void): this;
  build(): { setVisible(isVisible: boolean): void; dispose(): void };
}

interface PickerApi {
  PickerBuilder: new () => PickerBuilder;
  DocsView: new () => { setIncludeFolders(include: boolean): unknown };
  Feature: { NAV_HIDDEN: string };
}

async function loadPickerApi(): Promise<PickerApi> {
  const src = `${getOutsideOrigin('google-picker')}/js/api.js`;
  const gapi = await loadOutsideScript<Gapi>({ src, globalName: 'gapi' });
  // Adapts gapi's two handlers to a promise. The google.picker object read below exists only after
  // this module has loaded.
  await new Promise<void>((callback, onerror) => gapi.load('picker', { callback, onerror }));
  return getOutsideGlobal<{ picker: PickerApi }>('google').picker;
}

interface GoogleDrivePickerOptions {
  locale: string;
  /** Closes the picker. */
  signal: AbortSignal;
  onPickerMounted: () => void;
}

/** Signs in to Google and shows its picker over the page. Returns no files if the user cancels. */
export async function openGoogleDrivePicker({
  locale,
  signal,
  onPickerMounted,
}: GoogleDrivePickerOptions): Promise<OutsideFile[]> {
  const api = await loadPickerApi();
  // Loading and signing in don't take the signal, so it is checked after each. Otherwise the
  // picker could appear after the caller had closed it, as an earlier abort wouldn't reach the
  // listener below.
  signal.throwIfAborted();
  const scopes = [AuthGoogleScope.DRIVE_METADATA];
  const token = await VelmoDesktopBridge.thirdPartyAuth.getGoogleAccessToken({ scopes });
  signal.throwIfAborted();

  // Actions other than "picked" and "cancel" leave the promise waiting. A cancelled result has no
  // docs, so the default makes it an empty list.
  const { docs = [] } = await new Promise<PickerResult>((resolve, reject) => {
    const picker = new api.PickerBuilder()
      .addView(new api.DocsView().setIncludeFolders(true))
      .setOAuthToken(token)
      .enableFeature(api.Feature.NAV_HIDDEN)
      .setLocale(locale)
      .setCallback((result) => ['picked', 'cancel'].includes(result.action) && resolve(result))
      .build();
    // An abort after the choice still disposes of the picker, but the reject then has no effect
    // because the promise is settled.
    signal.addEventListener('abort', () => {
      picker.dispose();
      reject(signal.reason);
    });
    picker.setVisible(true);
    onPickerMounted();
  });
  // A document without a URL or a name can't become an attachment and is dropped, while a missing
  // size is kept as null.
  return docs.flatMap(({ url, name, embedUrl = null, mimeType = 'unknown', sizeBytes = null }) =>
    url && name
      ? { type: 'google_drive', url, embedUrl, displayName: name, mimeType, fileSize: sizeBytes }
      : [],
  );
}
