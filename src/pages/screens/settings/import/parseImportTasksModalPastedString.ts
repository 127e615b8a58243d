import { removeListMarkers } from '../../../../base/removeListMarkers';

export interface PastedTask {
  readonly title: string;
  readonly shouldBeImported: boolean;
}

/** Turns each line that isn't blank into a task, without its bullet or number. */
export function parseImportTasksModalPastedString(text: string): PastedTask[] {
  return removeListMarkers(text.split(text.includes('\r\n') ? '\r\n' : '\n'))
    .filter((title) => title !== '')
    .map((title) => ({ title, shouldBeImported: true }));
}
