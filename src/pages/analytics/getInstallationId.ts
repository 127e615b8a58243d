interface TextStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
}

const INSTALLATION_ID_LS_KEY = 'velmo.installation-id';

/** Returns a random ID that is created on first use and lasts until the application's data is deleted. */
export function getInstallationId(storage: TextStorage): string {
  const stored = storage.getItem(INSTALLATION_ID_LS_KEY);
  if (stored) return stored;
  const id = crypto.randomUUID();
  storage.setItem(INSTALLATION_ID_LS_KEY, id);
  return id;
}
