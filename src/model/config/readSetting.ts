import { runtime } from '../runtime';

/** Reads a launch setting from a `<meta>` element in a page, or from the environment in the main process. */
export function readSetting(variable: string, metaName: string): string | undefined {
  const meta = runtime.document?.querySelector(`meta[name="${metaName}"]`);
  return meta?.content ?? runtime.process?.env[variable];
}
