/*
 * Checks that changes from elsewhere don't move another row under a resting pointer, and that the
 * list still moves for keyboard users and keeps a scroll that is under way. Most tests start with
 * `showList()`, which hovers "Milk" and remembers that point on the screen. They then pass records
 * to `desktop.receive()`, as if another person had changed them, and ask which checkbox is at the
 * point now. `PointerAnchor` is loaded only after the first pointer movement, so each test that
 * relies on it has to hover and wait for the import before it sends a change.
 */
import { screen } from '@testing-library/react';
import { range } from 'es-toolkit';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { GrocerySectionRecord } from '../../../model/records/GrocerySectionRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';

/**
 * Position 10 puts this section before `OTHER` at 20, so everything in it appears above "Milk".
 */
const FRUITS = { id: 'fruits', groceryBoardId: 'shop', groceryCategoryId: 1, position: '10' };
const OTHER = { id: 'other', groceryBoardId: 'shop', groceryCategoryId: 99, position: '20' };
/**
 * The name doubles as the id, so a record created later with the same name replaces the first one
 * instead of adding an item.
 */
const createItem = (name: string, position: string, grocerySectionId = 'other') => ({
  id: name,
  name,
  position,
  grocerySectionId,
});

/** On a slow computer, the list would otherwise move once the pointer has rested, and before the test has looked. */
function keepMovingOn(target: Element): void {
  // The event bubbles so that listeners further up, such as those on the window, receive it as
  // they would a real movement.
  const move = () => target.dispatchEvent(new PointerEvent('pointermove', { bubbles: true }));
  const timer = setInterval(move, 500);
  onTestFinished(() => clearInterval(timer));
}

/** Returns the different places at which the element has been painted since. */
function watchPaintedTop(element: Element): ReadonlySet<number> {
  // A set drops repeated values: an element that stays in place for ten frames leaves one entry,
  // and a jump of a single frame leaves a second.
  const tops = new Set<number>();
  // The observer runs after the layout of each frame, right before it is painted.
  const observer = new IntersectionObserver(([entry]) => {
    // Rounded, so that differences of a fraction of a pixel don't count as a move.
    tops.add(Math.round(entry?.boundingClientRect.top ?? 0));
    // An observer reports an element once when it starts to observe it, and afterwards only when
    // its visibility changes. Observing it anew in each frame yields a measurement per frame.
    observer.unobserve(element);
    requestAnimationFrame(() => observer.observe(element));
  });
  observer.observe(element);
  onTestFinished(() => observer.disconnect());
  return tops;
}

/** Opens a grocery list and moves the pointer to the checkbox of "Milk". Returns what is at that place later. */
async function showList(others: ReturnType<typeof createItem>[] = []) {
  const { desktop } = await renderApplication({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
    user: [{ id: 'ada', currentUserSpaces: ['family'] }],
    space: [{ id: 'family', name: 'Family', currentUserGroceryBoards: { shop: true } }],
    groceryBoard: [{ id: 'shop', name: 'Shop', spaceId: 'family' }],
    grocerySection: [OTHER],
    groceryCard: [createItem('Bread', '10'), createItem('Milk', '20'), createItem('Tea', '30'), ...others],
  });
  await page.getByRole('link', { name: 'Shop' }).click();
  const milk = page.getByRole('checkbox', { name: 'Milk' });
  // This is the pointer movement that makes `usePointerAnchor()` load its code.
  await milk.hover();
  // The page has loaded this since the pointer moved.
  await import('../../kit/scroll/PointerAnchor');
  // Measured once, before any change arrives. `getNameUnderPointer()` keeps using the centre of
  // this rectangle, wherever "Milk" is by then: with left 100 and width 20, it looks at x = 110.
  const { left, top, width, height } = milk.element().getBoundingClientRect();
  const getNameUnderPointer = () =>
    document
      .elementFromPoint(left + width / 2, top + height / 2)
      ?.closest('[role="checkbox"]')
      ?.getAttribute('aria-label');
  return { desktop, milk: milk.element(), getNameUnderPointer };
}

test('an item that somebody else adds above does not push another checkbox under the pointer', async () => {
  const { desktop, milk, getNameUnderPointer } = await showList();
  keepMovingOn(milk);
  // Has to start before the records arrive, or a jump in the first frame after the change would go
  // unnoticed.
  const painted = watchPaintedTop(milk);
  desktop.receive({
    grocerySection: [GrocerySectionRecord.create(FRUITS)],
    groceryCard: [GroceryCardRecord.create(createItem('Bananas', '10', 'fruits'))],
  });
  const bananas = await screen.findByRole('checkbox', { name: 'Bananas' });
  await expect.poll(getNameUnderPointer).toBe('Milk');
  // One frame for each of the three characters, so that a late shift is still painted and recorded
  // before the count is checked.
  for (const _ of 'abc') await new Promise(requestAnimationFrame);
  // One entry means that "Milk" was painted at a single height throughout. Looking only at the
  // final place would miss a jump that was corrected a frame later.
  expect([...painted]).toHaveLength(1);
  // The new item is seen as soon as the pointer leaves the list.
  await page.getByRole('link', { name: 'Shop' }).hover();
  await expect.element(bananas).toBeInViewport({ ratio: 1 });
  // With the pointer gone, the list gives up the held place, and the added rows push "Milk" away
  // from the point.
  expect(getNameUnderPointer()).not.toBe('Milk');
});

test('an item that somebody else ticks above does not pull another checkbox under the pointer', async () => {
  const { desktop, milk, getNameUnderPointer } = await showList();
  keepMovingOn(milk);
  const bread = { ...createItem('Bread', '10'), status: GroceryCardStatus.Checked };
  desktop.receive({ groceryCard: [GroceryCardRecord.create(bread)] });
  // "Milk" is under the pointer before the change as well, so the next check says something only
  // once the tick has arrived.
  await expect.element(page.getByRole('checkbox', { name: 'Bread' })).toBeChecked();
  await expect.poll(getNameUnderPointer).toBe('Milk');
});

test('a task that somebody else ticks above leaves the row under the pointer in place while the others glide', async () => {
  const { desktop } = await renderApplication({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
    task: ['Fern', 'Lamp', 'Rug'].map((title, index) => ({
      id: title,
      title,
      categoryId: 'home',
      position: `${index + 1}0`,
    })),
  });
  // The open task shows a link to its list, too.
  await page.getByRole('link', { name: 'Home' }).first().click();
  const row = page.getByRole('listitem').filter({ hasText: 'Lamp' });
  await row.getByRole('checkbox').hover();
  await import('../../kit/scroll/PointerAnchor');
  keepMovingOn(row.element());
  // Read after the hover, which can itself scroll the row into view.
  const { top } = row.element().getBoundingClientRect();
  const fern = { id: 'Fern', title: 'Fern', categoryId: 'home', position: '10', status: TaskStatus.CHECKED };
  desktop.receive({ task: [TaskRecord.create(fern)] });
  // It is at the end of the list once everything has settled.
  const getLast = () =>
    page
      .getByRole('listitem')
      .filter({ has: page.getByRole('checkbox') })
      .last();
  await expect.element(getLast()).toHaveTextContent('Fern');
  // The other rows are still gliding when the order in the document has changed, so the position
  // is compared only after the animations.
  await waitForAnimations();
  expect(row.element().getBoundingClientRect().top).toBe(top);
});

test('a change from elsewhere does not stop a list that the user is scrolling', async () => {
  // The jars take the positions 40 to 99, after "Tea" at 30, which makes the list long enough to
  // scroll by 150 pixels.
  const { desktop } = await showList(range(60).map((index) => createItem(`Jar ${index}`, `${40 + index}`)));
  const list = document.querySelector('.GroceryRouteBoard__scroll');
  // As the mouse wheel does.
  list?.scrollTo({ top: 150, behavior: 'smooth' });
  // The first scroll event shows that the smooth scroll has begun but not finished, so the record
  // arrives in the middle of it.
  await new Promise((resolve) => list?.addEventListener('scroll', resolve, { once: true }));
  desktop.receive({ groceryCard: [GroceryCardRecord.create(createItem('Zucchini', '99'))] });
  // The list gets to 150 only if the change leaves the running scroll alone.
  await expect.poll(() => list?.scrollTop).toBe(150);
});

test('the list moves as usual for somebody who uses the keyboard', async () => {
  const { desktop, getNameUnderPointer } = await showList();
  // Shift alone types nothing and activates nothing, but it counts as use of the keyboard.
  await userEvent.keyboard('{Shift}');
  desktop.receive({ groceryCard: [GroceryCardRecord.create(createItem('Apples', '05'))] });
  // "Apples" at 05 sorts before "Bread" at 10 and moves each row down by one, so "Bread" takes the
  // place where "Milk" was.
  await expect.poll(getNameUnderPointer).toBe('Bread');
});
