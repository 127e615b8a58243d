/** A setting of this start: the main process has it in its environment, a page in a `<meta>` of its document. */
export function readSetting(variable: string, metaName: string): string | undefined {
  const meta = globalThis.document?.querySelector<HTMLMetaElement>(`meta[name="${metaName}"]`);
  return meta?.content ?? globalThis.process?.env[variable];
}
