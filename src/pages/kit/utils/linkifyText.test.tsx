import { expect, test } from 'vitest';
import { buildWrapLinkProps, linkifyText } from './linkifyText';

const mark = (key: string, url: string) => `<${key} ${url}>`;

test.each([
  ['See www.a.io/b?c=1.', ['See ', '<match0 www.a.io/b?c=1>', '.']],
  ['(http://a.io) or FTP://b.io!', ['(', '<match0 http://a.io>', ') or ', '<match1 FTP://b.io>', '!']],
  ['httphttp://a.io', ['', '<match0 httphttp://a.io>', '']],
  ['www.a.io/\u{1f600}', ['', '<match0 www.a.io/\u{1f600}>', '']],
  ['“www.a.io/b” or "www.b.io"', ['“', '<match0 www.a.io/b>', '” or "', '<match1 www.b.io>', '"']],
  ['(www.a.io/A_(b))', ['(', '<match0 www.a.io/A_(b)>', ')']],
  ['www.a.io/Москва。', ['', '<match0 www.a.io/Москва>', '。']],
])('finds the links in "%s"', (text, pieces) => {
  expect(linkifyText(text, mark)).toEqual(pieces);
});

test.each(['a.io', 'http://', 'www.', '', undefined])('%s has no link and is returned unchanged', (text) => {
  expect(linkifyText(text)).toBe(text);
});

test.each([
  ['www.a.io', 'https://www.a.io'],
  ['HTTP://a.io', 'HTTP://a.io'],
  ['ftp://a.io', 'https://ftp://a.io'],
  ['httpfile://a.io', 'https://httpfile://a.io'],
])('the href for %s is %s', (url, href) => {
  expect(buildWrapLinkProps('key', url).href).toBe(href);
});
