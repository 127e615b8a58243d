/*
 * Checks what `CardMenu` shows and which handlers run when its `active` label changes, and how the
 * props of `CardMenuSectionItem` decide its element, tab order and clicks. The page tests render
 * the menu with one label and, where a page change matters, render it again with another, as a
 * parent with state would. Events are fired directly at elements.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { CardMenu } from './CardMenu';
import { CardMenuHeaderAccessoryButton } from './CardMenuHeaderAccessoryButton';
import { CardMenuSectionItem, type CardMenuSectionItemProps } from './CardMenuSectionItem';
import { CardMenuBodyTab, CardMenuButtonsBarFooterTab, CardMenuHeaderTab, CardMenuTab } from './CardMenuTab';

// Without this, `screen` would also find elements of earlier tests.
afterEach(cleanup);

test('renders the header, body and footer buttons of the active page', () => {
  // Collects the calls of all handlers in one list, so their order and any extra call show up.
  const log: string[] = [];
  const menu = (active: string) => (
    <CardMenu active={active}>
      <CardMenuTab label="main">
        <CardMenuHeaderTab title="Tags" />
        <CardMenuBodyTab render={() => 'ceramics'} />
      </CardMenuTab>
      <CardMenuTab label="edit">
        <CardMenuHeaderTab
          title="Edit tag"
          type="BACK"
          onClick={() => log.push('back')}
          accessory={
            <CardMenuHeaderAccessoryButton onClick={() => log.push('delete')}>
              Delete
            </CardMenuHeaderAccessoryButton>
          }
        />
        <CardMenuBodyTab render={() => 'colours'} />
        <CardMenuButtonsBarFooterTab
          options={['cancel', 'save']}
          disabledOptions={['cancel']}
          renderButton={(option) => option}
          onClick={(option) => log.push(option)}
        />
      </CardMenuTab>
    </CardMenu>
  );
  // The page "main" declares no footer, so its text is just title and body, with nothing from
  // "edit".
  const { container, rerender } = render(menu('main'));
  expect(container.textContent).toBe('Tagsceramics');

  // The text follows the DOM order: title, accessory, body, then the footer options.
  rerender(menu('edit'));
  expect(container.textContent).toBe('Edit tagDeletecolourscancelsave');
  for (const name of ['Delete', 'Edit tag', 'cancel', 'save']) {
    fireEvent.click(screen.getByRole('button', { name }));
  }
  // Delete logs one entry because its click stops before the header, whose handler would add a
  // second "back". The title button has no handler of its own; its click bubbles to the header.
  // The disabled "cancel" logs nothing.
  expect(log).toEqual(['delete', 'back', 'save']);
});

test('the second half of a double click does not reach the page that the first half has opened', () => {
  const onDelete = vi.fn();
  const menu = (active: string) => (
    <CardMenu active={active}>
      <CardMenuTab label="main">
        <CardMenuBodyTab render={() => 'Tags'} />
      </CardMenuTab>
      <CardMenuTab label="edit">
        <CardMenuBodyTab
          render={() => (
            <button type="button" onClick={onDelete}>
              Delete
            </button>
          )}
        />
      </CardMenuTab>
    </CardMenu>
  );
  const { rerender } = render(menu('main'));
  // `detail` is the browser's click count: 1 for the first press, 2 for the click that completes a
  // double click.
  fireEvent.mouseDown(screen.getByText('Tags'), { detail: 1 });
  // The new label makes `CardMenu` call `ignoreDoubleClick` in a layout effect, so it is in force
  // before the next click.
  rerender(menu('edit'));
  fireEvent.click(screen.getByText('Delete'), { detail: 2 });
  expect(onDelete).not.toHaveBeenCalled();
});

test('a control in the header keeps the focus that it gets when the menu opens', () => {
  // The callback ref focuses the button while React commits the first render. The header's effect
  // runs after that and may drop the focus only when the label has changed.
  render(
    <CardMenu active="main">
      <CardMenuTab label="main">
        <CardMenuHeaderTab
          title="Tags"
          accessory={
            <button ref={(button) => button?.focus()} type="button">
              New tag
            </button>
          }
        />
      </CardMenuTab>
    </CardMenu>,
  );
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'New tag' }));
});

// A null role stands for a plain `div`, whose `tabIndex` reads -1. A disabled native button still
// reads 0, although it can't be focused, and handles no clicks.
test.each<[role: string | null, tabIndex: number, clicks: number, CardMenuSectionItemProps]>([
  ['button', 0, 1, {}],
  ['button', 0, 0, { disabled: true }],
  ['button', 0, 1, { areInteractiveChildrenAllowed: true }],
  [null, -1, 1, { areInteractiveChildrenAllowed: 'no-role' }],
  [null, -1, 0, { areInteractiveChildrenAllowed: 'no-role', disabled: true }],
  ['link', 0, 1, { href: 'https://velmo.example' }],
])(
  'CardMenuSectionItem has role %s, tab index %i and handles %i clicks with %o',
  (role, tabIndex, clicks, props) => {
    // Keeps the click on the link row from opening a window.
    const onClick = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
    const { container } = render(
      <CardMenuSectionItem {...props} onClick={onClick}>
        Profile
      </CardMenuSectionItem>,
    );
    const row = container.firstElementChild as HTMLElement;
    fireEvent.click(row);
    expect(onClick).toHaveBeenCalledTimes(clicks);
    expect(row.tabIndex).toBe(tabIndex);
    expect(role ? screen.getByRole(role) : null).toBe(role ? row : null);
  },
);
