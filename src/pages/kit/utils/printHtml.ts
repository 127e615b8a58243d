const FRAME_ID = 'printFrame';

/** Prints the markup in a hidden iframe. User content in the markup must already be escaped. */
export function printHtml(markup: string, title: string): void {
  // Removes a leftover frame: `afterprint` is not fired when no print dialog can be shown.
  document.getElementById(FRAME_ID)?.remove();
  const frame = document.createElement('iframe');
  frame.id = FRAME_ID;
  frame.hidden = true;
  document.body.append(frame);
  const view = frame.contentWindow;
  if (!view) throw new Error('printHtml(): the frame has no window');
  view.document.title = title;
  view.document.dir = document.dir;
  view.document.body.innerHTML = markup;
  // The print dialog needs the frame for as long as it is open.
  view.addEventListener('afterprint', () => setTimeout(() => frame.remove()));
  // The print dialog proposes the window's title as the name of a PDF. `print` returns when the dialog has closed.
  const windowTitle = document.title;
  document.title = title;
  view.print();
  document.title = windowTitle;
}
