/*
 * Drives the comment editor in a real browser through keyboard, pointer and focus events, and
 * checks what reaches `onSubmit`, the draft and the DOM. The tests render `CommentBox`, wait for
 * its textbox, type, and compare the submitted content in the compact form that `read` returns.
 * Menu and draft changes arrive after a render or a delay, so assertions on them wait or poll. The
 * draft tests pass one draft object to several mounts in turn, because that object carries the
 * text from one editor to the next.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import type { RootNode } from 'lexical';
import { useRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import '../../tokens.css';
import { MentionNode } from './MentionNode';
import { RichTextEditor } from './RichTextEditor';
// Imported eagerly, because loading the editor lazily would make the first test slow.
import './richTextParts';
import type { RichTextDraft } from './RichTextEditorRoot';

// Unmounts what the last test rendered, so that queries by role and name don't find its editor as
// well.
afterEach(cleanup);

/**
 * The names overlap on purpose: "jo" matches two people, "se" matches one at the start of a word
 * and another inside a word.
 */
const PEOPLE = [
  { id: '1', name: 'Ilse Maas' },
  { id: '2', name: 'Joan Serra' },
  { id: '3', name: 'Jonas Berg' },
];

interface CommentBoxProps {
  onSubmit: (content: RootNode, clear: () => void) => void;
  onEscape?: () => void;
  draft?: RichTextDraft;
}

/**
 * The margin leaves room for the mention menu, which opens above the box.
 */
function CommentBox({ onSubmit, onEscape, draft }: CommentBoxProps) {
  const box = useRef<HTMLDivElement>(null);
  return (
    <I18nProvider {...englishLocaleData}>
      <div ref={box} style={{ marginBlockStart: 400 }}>
        <RichTextEditor.Root onSubmit={onSubmit} draft={draft}>
          <RichTextEditor.Editor placeholder="Comment" onEscape={onEscape} />
          <RichTextEditor.Mentions from={box} items={PEOPLE} renderItem={({ name }) => name}>
            {(_, insertTrigger) => (
              <button type="button" onClick={insertTrigger}>
                Mention
              </button>
            )}
          </RichTextEditor.Mentions>
          <RichTextEditor.Submit>
            <button type="button">Send</button>
          </RichTextEditor.Submit>
        </RichTextEditor.Root>
      </div>
    </I18nProvider>
  );
}

/** Serialises the content, with each mention written as its ID. */
function read(content: RootNode): string {
  // The separator makes node boundaries visible, so "hi |<3>| ready" shows a mention between two
  // text nodes. Line breaks are not text nodes and leave no trace here.
  return content
    .getAllTextNodes()
    .map((node) => (node instanceof MentionNode ? `<${node.getItem().id}>` : node.getTextContent()))
    .join('|');
}

/**
 * The accessible name comes from the placeholder. The query waits because the editor may first
 * show a spinner.
 */
const findEditor = () => screen.findByRole('textbox', { name: 'Comment' });
/**
 * Returns an empty array when the menu is closed, where `getAllByRole` would throw, so tests can
 * wait for the menu to disappear.
 */
const getOptions = () => screen.queryAllByRole('option').map((option) => option.textContent);

test('Enter submits the text to the latest onSubmit without adding a line break', async () => {
  const first = vi.fn();
  const sent: string[] = [];
  const { rerender } = render(<CommentBox onSubmit={first} />);
  const editor = await findEditor();
  expect(document.activeElement).toBe(editor);
  // Shift+Enter puts a line break after "one". The final full stop is not part of the link, so
  // three text nodes result.
  await userEvent.keyboard('one{Shift>}{Enter}{/Shift}www.kiln.test/glaze.');

  let clear = () => {};
  // Replaces `onSubmit` while the editor stays mounted, to show that the Enter handler calls the
  // current callback and not the one from the first render.
  rerender(
    <CommentBox
      onSubmit={(content, clearEditor) => {
        sent.push(read(content));
        clear = clearEditor;
      }}
    />,
  );
  await userEvent.keyboard('{Enter}');
  expect(sent).toEqual(['one|www.kiln.test/glaze|.']);
  expect(first).not.toHaveBeenCalled();
  expect(editor.textContent).toBe('onewww.kiln.test/glaze.');
  // The single break is the one from Shift+Enter, so the submitting Enter has added none.
  expect(editor.querySelectorAll('br')).toHaveLength(1);

  // Nothing was typed since submitting, so the whole content goes and the caret stays in the
  // editor. "two" can then be typed without a click.
  clear();
  await waitFor(() => expect(editor.textContent).toBe(''));
  await userEvent.keyboard('two');
  await userEvent.click(screen.getByRole('button', { name: 'Send' }));
  expect(sent[1]).toBe('two');
});

// In the second case, ten steps left from the end of the 14 characters "http/kiln.test" put the
// caret behind "http", where ":/x" is inserted. In the third, deleting the space joins "b" to the
// link before "a" is typed between them.
test.each([
  ['see http://127.0.0.1:8080/a.b.html?x=1.2 now.', 'see http://127.0.0.1:8080/a.b.html?x=1.2 now.'],
  ['http/kiln.test{ArrowLeft>10/}:/x', 'http:/x/kiln.test'],
  ['www.kiln.test b{ArrowLeft}{Backspace}a', 'www.kiln.testab'],
])('what is typed stays in its order while links are recognised: %s', async (keys, expected) => {
  render(<CommentBox onSubmit={() => {}} />);
  const editor = await findEditor();
  // Splits the input into single characters and braced key names such as {Backspace}, and awaits
  // them one by one, so the links are recognised between keystrokes.
  for (const key of keys.match(/\{.*?\}|./g) ?? []) await userEvent.keyboard(key);
  expect(editor.textContent).toBe(expected);
});

test('clearing a submitted text leaves the focus where the user has gone meanwhile', async () => {
  const onSubmit = vi.fn();
  render(<textarea aria-label="Other" />);
  render(<CommentBox onSubmit={onSubmit} />);
  const editor = await findEditor();
  await userEvent.click(editor);
  await userEvent.keyboard('one{Enter}');
  const other = screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Other' });
  await userEvent.click(other);
  await userEvent.keyboard('tw');
  // The second argument of the first `onSubmit` call is the function that clears the editor.
  const [[, clear]] = onSubmit.mock.calls as [[RootNode, () => void]];
  clear();
  await waitFor(() => expect(editor.textContent).toBe(''));
  // This key shows where the focus really is: it must complete "two" in the other field and leave
  // the editor empty.
  await userEvent.keyboard('o');
  expect([other.value, editor.textContent]).toEqual(['two', '']);
});

test('Enter selects the highlighted mention, and submits only once the menu is closed', async () => {
  const sent: string[] = [];
  render(<CommentBox onSubmit={(content) => sent.push(read(content))} />);
  const editor = await findEditor();
  await userEvent.keyboard('hi @JO');
  await waitFor(() => expect(getOptions()).toEqual(['Joan Serra', 'Jonas Berg']));
  // Moves from Joan, who is highlighted first, to Jonas, whose ID 3 is expected below.
  await userEvent.keyboard('{ArrowDown}');
  await waitFor(() =>
    expect(screen.getByRole('option', { selected: true }).id).toBe(
      editor.getAttribute('aria-activedescendant'),
    ),
  );
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(getOptions()).toEqual([]));
  expect(sent).toEqual([]);
  // The mention brings its own space.
  await userEvent.keyboard(' ready or not?{Enter}');
  expect(sent).toEqual(['hi |<3>| ready or not?']);
});

// A comma or an apostrophe replaces the space that the mention brought. In the third case the
// typed space is swallowed but remembered, so the colon leaves it alone. In the last, the text
// after the mention is already " a" and no longer a lone space, so the comma is inserted behind
// the space.
test.each([
  [', ready?', 'hi |<2>|, ready?'],
  ["'s turn", "hi |<2>|'s turn"],
  [' :)', 'hi |<2>| :)'], // the user wants the space
  ['a{ArrowLeft}, ', 'hi |<2>| , a'],
])('after a mention, typing "%s" results in "%s"', async (keys, expected) => {
  const sent: string[] = [];
  render(<CommentBox onSubmit={(content) => sent.push(read(content))} />);
  await findEditor();
  await userEvent.keyboard('hi @joan');
  await waitFor(() => expect(getOptions()).toEqual(['Joan Serra']));
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(getOptions()).toEqual([]));
  await userEvent.keyboard(`${keys}{Enter}`);
  expect(sent).toEqual([expected]);
});

test.each([
  ['insertText', 'a'],
  ['delete', ''],
])('a mention replaces the whole query when Enter directly follows %s', async (command, text) => {
  const sent: string[] = [];
  render(<CommentBox onSubmit={(content) => sent.push(read(content))} />);
  const editor = await findEditor();
  await userEvent.keyboard('hi @jo');
  await waitFor(() => expect(getOptions()).toHaveLength(2));
  // The menu learns of the change only after the next render.
  document.execCommand(command, false, text);
  // Dispatched synchronously, because awaiting `userEvent` would give the menu time to render the
  // changed query.
  editor.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  await waitFor(() => expect(getOptions()).toEqual([]));
  await userEvent.keyboard('{Enter}');
  expect(sent).toEqual(['hi |<2>| ']);
});

test('people of whose name a word begins with the query are offered first', async () => {
  render(<CommentBox onSubmit={() => {}} />);
  await findEditor();
  await userEvent.keyboard('hi @se');
  // Ilse precedes Joan in the list, but "se" begins "Serra" and is merely inside "Ilse".
  await waitFor(() => expect(getOptions()).toEqual(['Joan Serra', 'Ilse Maas']));
});

test('the mention button opens the menu even directly after a word', async () => {
  const sent: string[] = [];
  render(<CommentBox onSubmit={(content) => sent.push(read(content))} />);
  await findEditor();
  await userEvent.keyboard('hi');
  await userEvent.click(screen.getByRole('button', { name: 'Mention' }));
  await waitFor(() => expect(getOptions()).toHaveLength(3));
  await userEvent.click(screen.getByRole('option', { name: 'Ilse Maas' }));
  await userEvent.keyboard('{Enter}');
  // The space after "hi" was inserted along with the "@", since an "@" directly after a word
  // starts no mention.
  expect(sent).toEqual(['hi |<1>| ']);
});

test('the first Escape closes the mention menu and the second calls onEscape', async () => {
  const onEscape = vi.fn();
  render(<CommentBox onSubmit={() => {}} onEscape={onEscape} />);
  await findEditor();
  await userEvent.keyboard('@');
  await waitFor(() => expect(getOptions()).toHaveLength(3));
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(getOptions()).toEqual([]));
  expect(onEscape).not.toHaveBeenCalled();
  await userEvent.keyboard('{Escape}');
  expect(onEscape).toHaveBeenCalledOnce();
});

test('a mention menu that opens under a resting pointer marks the first person until the pointer moves', async () => {
  render(<CommentBox onSubmit={() => {}} />);
  await findEditor();
  await userEvent.keyboard('@');
  const option = await screen.findByRole('option', { name: 'Jonas Berg' });
  // This is how the browser reports that an element has appeared under the pointer.
  fireEvent.mouseOver(option);
  // Without movement the highlight must stay on the first person, or Enter would pick whoever
  // happens to be under the pointer.
  fireEvent.mouseMove(option, { movementX: 0, movementY: 0 });
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('Ilse Maas');
  fireEvent.mouseMove(option, { movementX: 4 });
  await waitFor(() => expect(option.ariaSelected).toBe('true'));
});

test('the mention menu closes when the editor loses focus', async () => {
  render(<CommentBox onSubmit={() => {}} />);
  await findEditor();
  await userEvent.keyboard('@');
  await waitFor(() => expect(getOptions()).toHaveLength(3));
  (document.activeElement as HTMLElement).blur();
  await waitFor(() => expect(getOptions()).toEqual([]));
});

// A focused button gives way to the editor, while a text field keeps the focus because the user
// may be typing there.
test.each([
  ['button', 'Comment'],
  ['textarea', 'Other'],
] as const)(
  'if the editor appears while a %s has the focus, "%s" has it afterwards',
  async (Other, expected) => {
    render(<Other aria-label="Other" />);
    screen.getByLabelText('Other').focus();
    render(<CommentBox onSubmit={() => {}} />);
    await screen.findByRole('textbox', { name: 'Comment' });
    expect(document.activeElement?.ariaLabel).toBe(expected);
  },
);

test('an unsent text is still there when the editor opens again, unless it was sent after all', async () => {
  const draft: RichTextDraft = { content: null };
  const onSubmit = vi.fn();
  const open = () => render(<CommentBox draft={draft} onSubmit={onSubmit} />);
  const first = open();
  await userEvent.click(await findEditor());
  await userEvent.keyboard('Too @Il');
  await waitFor(() => expect(getOptions()).toEqual(['Ilse Maas']));
  await userEvent.keyboard('{Enter}thin');
  // Unmounting writes text to the draft that the delayed save has not yet stored.
  first.unmount();

  const second = open();
  // A mention's text includes the "@", unlike the label of its option in the menu.
  await expect.poll(async () => (await findEditor()).textContent).toBe('Too @Ilse Maas thin');
  await userEvent.click(await findEditor());
  await userEvent.keyboard('{Enter}');
  second.unmount();
  const [[, clear]] = onSubmit.mock.calls as [[RootNode, () => void]];
  // Called after unmounting, as when a request finishes late. The draft still holds the submitted
  // state, so it is reset and the third editor starts empty.
  clear();

  open();
  await expect.poll(async () => (await findEditor()).textContent).toBe('');
});

test('the caret starts behind an unsent text, or where the user clicks', async () => {
  const draft: RichTextDraft = { content: null };
  const first = render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  await userEvent.click(await findEditor());
  await userEvent.keyboard('Too');
  first.unmount();

  const second = render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  const editor = await findEditor();
  // Typing before the editor has the focus would lose the first keys.
  await waitFor(() => expect(document.activeElement).toBe(editor));
  await userEvent.keyboard(' thin');
  expect(editor.textContent).toBe('Too thin');
  second.unmount();

  render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  // Clicks near the start of the text, so the pointer's position must win over the caret's default
  // place at the end.
  await userEvent.click(await findEditor(), { position: { x: 1, y: 5 } });
  await userEvent.keyboard('Far ');
  await expect.poll(async () => (await findEditor()).textContent).toBe('Far Too thin');
});

test('what was typed while the text was being sent is kept without it when the editor closes', async () => {
  const draft: RichTextDraft = { content: null };
  const onSubmit = vi.fn();
  const { unmount } = render(<CommentBox draft={draft} onSubmit={onSubmit} />);
  await userEvent.click(await findEditor());
  await userEvent.keyboard('Too thin{Enter} and low');
  unmount();
  const [[, clear]] = onSubmit.mock.calls as [[RootNode, () => void]];
  // The draft holds "Too thin and low" by now. Removing the 8 submitted characters leaves " and
  // low", which is written back to it.
  clear();

  render(<CommentBox draft={draft} onSubmit={onSubmit} />);
  await expect.poll(async () => (await findEditor()).textContent).toBe(' and low');
});

test('an editor that was left empty keeps the text of another one with the same draft', async () => {
  const draft: RichTextDraft = { content: null };
  const written = render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  await userEvent.click(await findEditor());
  await userEvent.keyboard('Too thin');
  const empty = render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  await waitFor(() => expect(screen.getAllByRole('textbox', { name: 'Comment' })).toHaveLength(2));
  // The empty editor unmounts last, so anything it wrote would replace the text. Its content
  // hasn't changed since it opened, so it writes nothing.
  written.unmount();
  empty.unmount();

  render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  await expect.poll(async () => (await findEditor()).textContent).toBe('Too thin');
});

test('closing the window keeps the unsent text', async () => {
  const draft: RichTextDraft = { content: null };
  const closed = render(<CommentBox draft={draft} onSubmit={vi.fn()} />);
  await userEvent.click(await findEditor());
  await userEvent.keyboard('Too thin');
  // A page that is closed doesn't unmount its components.
  window.dispatchEvent(new PageTransitionEvent('pagehide'));
  // Read before unmounting, which saves too and would hide a missing save on `pagehide`.
  const { content } = draft;
  closed.unmount();

  render(<CommentBox draft={{ content }} onSubmit={vi.fn()} />);
  await expect.poll(async () => (await findEditor()).textContent).toBe('Too thin');
});
