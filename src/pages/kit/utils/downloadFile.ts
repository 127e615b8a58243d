/** How long, in milliseconds, the browser may take to start reading the file. */
const READ_TIMEOUT = 60_000;

/** Saves the content as a file. The browser replaces characters that a file name can't contain. */
export function downloadFile(content: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), READ_TIMEOUT);
}
