import type { ItemBody } from '@microsoft/microsoft-graph-types';

/** Elements that begin and end on a line of their own. */
const BLOCKS =
  'address, blockquote, div, dl, dt, dd, h1, h2, h3, h4, h5, h6, hr, li, ol, p, pre, table, tr, ul';
const HIDDEN = 'head, script, style, template, title';

/** A part of the visible text. A line break belongs to a `br` element or to no node. */
interface TextPart {
  readonly text: string;
  readonly start: number;
  readonly node: Text | Element | null;
}

const isText = (node: Node | null): node is Text => node?.nodeType === Node.TEXT_NODE;

export const normalizeLines = (text: string | null | undefined) => (text ?? '').replaceAll('\r\n', '\n');

/** Reads the visible text, and removes the white space from the document that isn't visible. */
function readParts(root: Node): TextPart[] {
  const parts: TextPart[] = [];
  let length = 0;
  /** The line ends here if anything follows. */
  let lineEnd: { readonly node: Element | null } | null = null;
  const add = (text: string, node: TextPart['node']) => {
    parts.push({ text, start: length, node });
    length += text.length;
  };
  const endLine = () => {
    if (lineEnd) add('\n', lineEnd.node);
    lineEnd = null;
  };
  const readText = (node: Text) => {
    if (!node.parentElement?.closest('pre')) {
      const isLineStart = lineEnd !== null || /^$|\s$/.test(parts.at(-1)?.text ?? '');
      node.data = node.data.replace(/[ \t\r\n\f]+/g, ' ').slice(isLineStart && /^\s/.test(node.data) ? 1 : 0);
    }
    if (node.data === '') return;
    endLine();
    add(node.data.replaceAll('\u00a0', ' '), node);
  };
  const read = (parent: Node) => {
    for (const node of parent.childNodes) {
      if (isText(node)) readText(node);
      if (!(node instanceof Element) || node.matches(HIDDEN)) continue;
      if (node.matches('br')) {
        endLine();
        lineEnd = { node };
        continue;
      }
      const isBlock = node.matches(BLOCKS);
      if (isBlock && length > 0) lineEnd ??= { node: null };
      read(node);
      if (isBlock && length > 0) lineEnd ??= { node: null };
    }
  };
  read(root);
  return parts;
}

const parseHtml = (html: string) => new DOMParser().parseFromString(html, 'text/html');
const joinParts = (parts: readonly TextPart[]) => parts.map(({ text }) => text).join('');

/** Returns the text of an event's body as people see it. */
export function readBodyText(body: ItemBody | null | undefined): string {
  const content = normalizeLines(body?.content);
  return body?.contentType === 'html' ? joinParts(readParts(parseHtml(content).body)) : content;
}

interface TextChange {
  readonly start: number;
  readonly end: number;
  readonly inserted: string;
}

/** Returns the changes that turn one text into another. They differ if the new part repeats what is next to it. */
function findChanges(before: string, after: string): TextChange[] {
  const shorter = Math.min(before.length, after.length);
  const countFirst = (limit: number) => {
    let count = 0;
    while (count < limit && before[count] === after[count]) count++;
    return count;
  };
  const countLast = (limit: number) => {
    let count = 0;
    while (count < limit && before.at(-1 - count) === after.at(-1 - count)) count++;
    return count;
  };
  const last = countLast(shorter);
  const first = countFirst(shorter);
  return [[countFirst(shorter - last), last] as const, [first, countLast(shorter - first)] as const].map(
    ([start, rest]) => ({
      start,
      end: before.length - rest,
      inserted: after.slice(start, after.length - rest),
    }),
  );
}

function createLines(document: Document, text: string): Node[] {
  return text
    .split('\n')
    .flatMap((line, index) => [
      ...(index > 0 ? [document.createElement('br')] : []),
      document.createTextNode(line),
    ]);
}

function applyChange(document: Document, { start, end, inserted }: TextChange): void {
  const parts = readParts(document.body);
  const lines = createLines(document, inserted);
  const target = parts.find(
    ({ node, start: from, text }) => isText(node) && from <= start && start <= from + text.length,
  );
  if (!target) {
    // An empty line consists of a `br` element.
    const emptyLine = parts.find(({ node, start: from }) => node && from === start)?.node;
    if (emptyLine) emptyLine.before(...lines);
    else document.body.append(...lines);
  }
  for (const part of parts) {
    const { node, text } = part;
    const first = Math.max(start - part.start, 0);
    const last = Math.min(end - part.start, text.length);
    if (part === target && isText(node)) {
      const rest = document.createTextNode(node.data.slice(last));
      node.data = node.data.slice(0, first);
      node.after(...lines, rest);
    } else if (first < last) {
      if (isText(node)) node.data = node.data.slice(0, first) + node.data.slice(last);
      else node?.remove();
    }
  }
}

/**
 * Changes the text of a formatted body. Everything around the changed words keeps its format, such as links and
 * the details of an online meeting. Returns null if the document can't express the change.
 */
function changeHtmlText(html: string, text: string): string | null {
  for (const change of findChanges(readBodyText({ contentType: 'html', content: html }), text)) {
    const document = parseHtml(html);
    applyChange(document, change);
    const content = document.documentElement.outerHTML;
    if (readBodyText({ contentType: 'html', content }) === text) return content;
  }
  return null;
}

/** Returns the body with another text. If its format can't be kept, the result is plain text. */
export function changeBodyText(body: ItemBody | null | undefined, text: string): ItemBody {
  const html = body?.contentType === 'html' && text ? changeHtmlText(body.content ?? '', text) : null;
  return html === null ? { contentType: 'text', content: text } : { contentType: 'html', content: html };
}
