const FRAME_ID = 'printFrame';

/** Prints the markup through a frame that nobody sees. Whatever people wrote must be escaped in it. */
export function printHtml(markup: string, title: string): void {
  // Where no dialog can open, nothing tells that printing is over.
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
  // The dialog goes on reading the frame while it is open.
  view.addEventListener('afterprint', () => setTimeout(() => frame.remove()));
  view.print();
}
