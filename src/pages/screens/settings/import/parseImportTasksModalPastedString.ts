export interface PastedTask {
  readonly title: string;
  readonly shouldBeImported: boolean;
}

/** Turns each line that isn't blank into a task. */
export function parseImportTasksModalPastedString(text: string): PastedTask[] {
  return text
    .split(text.includes('\r\n') ? '\r\n' : '\n')
    .map((line) => line.trim())
    .filter((title) => title !== '')
    .map((title) => ({ title, shouldBeImported: true }));
}
