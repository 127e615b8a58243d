/*
 * Runs the whole application in a real browser and checks the grocery list through its roles,
 * focus and scroll position. Each test seeds its own records, opens the list through the Shop link
 * as a user would, and then types, pastes or clicks. Real layout matters here, since several
 * expectations concern what is inside the viewport.
 */
import { fireEvent } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { pasteText } from '../../../../test/pages/pasteText';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';

/**
 * The smallest set that gives the user a list to open: one space with one empty grocery list.
 * Tests that need items spread it and add sections and cards that refer to 'shop'.
 */
const RECORDS = {
  category: [{ id: 'home', name: 'Home', isDefault: true }],
  user: [{ id: 'ada', currentUserSpaces: ['family'] }],
  space: [{ id: 'family', name: 'Family', currentUserGroceryBoards: { shop: true } }],
  groceryBoard: [{ id: 'shop', name: 'Shop', spaceId: 'family' }],
};

test('an item that is added to a long list is scrolled into view', async () => {
  // Forty names from "Apple 10" to "Apple 49", enough to make the list scroll. The two-digit
  // numbers double as positions, so text order and number order agree.
  const items = Array.from({ length: 40 }, (_, index) => `Apple ${index + 10}`);
  await renderApplication({
    ...RECORDS,
    grocerySection: [{ id: 'fruits', groceryBoardId: 'shop', groceryCategoryId: 1 }],
    groceryCard: items.map((name) => ({
      id: name,
      grocerySectionId: 'fruits',
      name,
      position: name.slice(-2),
    })),
  });
  await page.getByRole('link', { name: 'Shop' }).click();
  await page.getByRole('combobox', { name: 'Add an item' }).click();
  await userEvent.keyboard('Spare key{Enter}');
  // An element scrolled out of sight would still count as visible, so the test asks for the
  // viewport.
  await expect.element(page.getByRole('checkbox', { name: 'Spare key' })).toBeInViewport();
});

test('Escape leaves the empty field, so that the shortcuts for other views work again', async () => {
  await renderApplication(RECORDS);
  await page.getByRole('link', { name: 'Shop' }).click();
  const field = page.getByRole('combobox', { name: 'Add an item' });
  await field.click();
  // With the focus in the field, the shortcut must not switch the view. The same keys work after
  // Escape, which shows that the focus made the difference.
  await userEvent.keyboard('{Alt>}1{/Alt}');
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('{Escape}{Alt>}1{/Alt}');
  await expect.element(field).not.toBeInTheDocument();
});

test('an item that is being typed is added when the list closes, but not after Escape', async () => {
  await renderApplication(RECORDS);
  // The first Escape only closes the suggestions.
  for (const keys of ['Apples{Escape}', 'Bread{Escape}{Escape}']) {
    await page.getByRole('link', { name: 'Shop' }).click();
    await page.getByRole('combobox', { name: 'Add an item' }).click();
    await userEvent.keyboard(keys);
    await page.getByRole('link', { name: 'My Day' }).click();
    // Waiting until the field is gone ensures that the list has closed, and with it the submit on
    // leaving has had its chance, before the next round opens it again.
    await expect.element(page.getByRole('combobox', { name: 'Add an item' })).not.toBeInTheDocument();
  }
  await page.getByRole('link', { name: 'Shop' }).click();
  await expect.element(page.getByRole('checkbox', { name: 'Apples' })).toBeVisible();
  // "Bread" got a second Escape, which rejected the text. "Apples" got one, which closed the
  // suggestions and left the text pending.
  await expect.element(page.getByRole('checkbox', { name: 'Bread' })).not.toBeInTheDocument();
});

test('the arrow keys move between the items of all categories and keep the focused one in view', async () => {
  const names = Array.from({ length: 40 }, (_, index) => `Apple ${index + 10}`);
  await renderApplication({
    ...RECORDS,
    grocerySection: [
      { id: 'fruits', groceryBoardId: 'shop', groceryCategoryId: 1 },
      { id: 'other', groceryBoardId: 'shop', groceryCategoryId: 99 },
    ],
    groceryCard: [
      ...names.map((name) => ({ id: name, grocerySectionId: 'fruits', name, position: name.slice(-2) })),
      { id: 'key', grocerySectionId: 'other', name: 'Spare key', position: '80' },
    ],
  });
  // The lone item in the second category comes after the forty apples, so reaching it crosses a
  // section border and needs scrolling.
  await page.getByRole('link', { name: 'Shop' }).click();
  const field = page.getByRole('combobox', { name: 'Add an item' });
  await field.click();
  // The list is scrolled to its start.
  await userEvent.keyboard('{Escape}{ArrowUp}');
  const key = page.getByRole('checkbox', { name: 'Spare key' });
  await expect.element(key).toHaveFocus();
  await expect.element(key).toBeInViewport();
  // Starting from "Spare key", the first ArrowUp reaches "Apple 49" and the second "Apple 48",
  // where the space ticks the box. The unticked "Apple 49" proves that the focus moved on before
  // the key took effect.
  await userEvent.keyboard('{ArrowUp}{ArrowUp} ');
  await expect.element(page.getByRole('checkbox', { name: 'Apple 48' })).toBeChecked();
  await expect.element(page.getByRole('checkbox', { name: 'Apple 49' })).not.toBeChecked();
});

/**
 * Leaves the focus in the field with the text pasted, so callers can go on with the keyboard.
 */
async function pasteIntoNewItem(text: string): Promise<void> {
  await page.getByRole('link', { name: 'Shop' }).click();
  await page.getByRole('combobox', { name: 'Add an item' }).click();
  await pasteText(text);
}

test.each(['Enter', 'Close'])(
  'pasted lines become one item each after Enter, unless that is declined: %s',
  async (choice) => {
    await renderApplication(RECORDS);
    // The blank line in the middle must not count, hence two tasks. The list dashes are dropped
    // from the separate items, but stay in the single item made after Close.
    await pasteIntoNewItem('- Apples\r\n\r\n- Spare key');
    await expect.element(page.getByRole('button', { name: 'Add 2 tasks?' })).toBeVisible();
    if (choice === 'Close') await page.getByRole('button', { name: 'Close' }).click();
    // The same key is pressed in both cases. After Close the focus is back in the field, so Enter
    // adds the joined text as one item.
    await userEvent.keyboard('{Enter}');
    const names = choice === 'Close' ? [/^- Apples +- Spare key$/] : ['Apples', 'Spare key'];
    for (const name of names)
      await expect.element(page.getByRole('checkbox', { name, exact: true })).toBeVisible();
    await expect.element(page.getByRole('combobox', { name: 'Add an item' })).toHaveValue('');
  },
);

test('long pasted lines to which something was added become one item, as far as they fit', async () => {
  await renderApplication(RECORDS);
  // One character below the limit. The first line fits whole, and of everything after it a single
  // character is left.
  const line = 'a'.repeat(CARD_TITLE_MAX_LENGTH - 1);
  await pasteIntoNewItem(`${line}\n${line}`);
  await expect.element(page.getByRole('button', { name: 'Add 2 tasks?' })).toBeVisible();
  // Typing "b" changes the text, which drops the stored lines, so Enter adds one item instead of
  // two.
  await userEvent.keyboard('b{Enter}');
  await expect.element(page.getByRole('checkbox', { name: line })).toBeVisible();
  await expect.element(page.getByRole('combobox', { name: 'Add an item' })).toHaveValue('');
});

test('items that are ticked one after another keep their places until the pointer leaves', async () => {
  const names = ['Apples', 'Leeks', 'Lemons', 'Pears'];
  await renderApplication({
    ...RECORDS,
    grocerySection: [{ id: 'fruits', groceryBoardId: 'shop', groceryCategoryId: 1 }],
    groceryCard: names.map((name, index) => ({
      id: name,
      grocerySectionId: 'fruits',
      name,
      position: `800${index}`,
    })),
  });
  await page.getByRole('link', { name: 'Shop' }).click();
  await expect.element(page.getByRole('checkbox', { name: 'Apples' })).toBeVisible();
  // Read from the document in order, because the test is about places and not just about ticks.
  const getCheckboxes = () => [...document.querySelectorAll('.GroceryItem [role="checkbox"]')];
  const readItems = () =>
    getCheckboxes().map((box) => box.ariaLabel + (box.ariaChecked === 'true' ? '✓' : ''));
  // No time passes in between, in which the list could settle.
  for (const index of [0, 1, 2]) fireEvent.click(getCheckboxes()[index] as Element, { detail: 1 });
  expect(readItems()).toEqual(['Apples✓', 'Leeks✓', 'Lemons✓', 'Pears']);
  // Leaving the section releases the held order. The ticked items then move below "Pears" and keep
  // their order among themselves.
  fireEvent.mouseLeave(document.querySelector('.GrocerySection') as Element);
  await expect.poll(readItems).toEqual(['Pears', 'Apples✓', 'Leeks✓', 'Lemons✓']);
});
