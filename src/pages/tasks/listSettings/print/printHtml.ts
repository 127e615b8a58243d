/** Prints the markup through a frame that nobody sees. Whatever people wrote must be escaped in it. */
export function printHtml(markup: string, title: string): void {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  // Nothing in it runs; only the print dialog may open.
  frame.sandbox.add('allow-same-origin', 'allow-modals');
  document.body.append(frame);
  const view = frame.contentWindow;
  if (!view) throw new Error('printHtml(): the frame has no window');
  view.document.title = title;
  view.document.dir = document.dir;
  view.document.body.innerHTML = markup;
  // The dialog goes on reading the frame while it is open.
  view.addEventListener('afterprint', () => setTimeout(() => frame.remove()));
  view.print();
}
