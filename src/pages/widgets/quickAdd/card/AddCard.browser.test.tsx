/*
 * Drives the quick-add bar in a real browser with keystrokes, clicks and pastes, and checks the
 * cards that reach the sync store. `openBar` stubs the date service, builds a signed-in store,
 * mounts the bar and focuses its text field, so each test starts ready to type. The helpers it
 * returns share that setup: `expectCards` reads the same store, `reopen` remounts the view, and
 * `service.gate` holds back the answers of the date service.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createCardRecords } from '../../../../../test/pages/createCardRecords';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { OnboardingTourContext, type OnboardingTourState } from '../../onboardingTour/OnboardingTourContext';
import { AddCard } from './AddCard';
import { useQuickAddCard } from './useQuickAddCard';

/**
 * Months count from 0, so this is Wednesday 10 March 2027, 10:00 local time. The phrases below are
 * relative to it: "friday" is the 12th and "tomorrow" the 11th.
 */
const NOW = new Date(2027, 2, 10, 10);
const FRIDAY_AT_TEN = new Date(2027, 2, 12, 10);
const PHRASES = [
  { words: 'friday 10am', value: FRIDAY_AT_TEN.toISOString(), grain: 'hour' },
  { words: 'tomorrow', value: new Date(2027, 2, 11).toISOString(), grain: 'day' },
];
const LONG_WAIT = { timeout: 90_000 };

document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

// Only `Date` is faked. Timers stay real, so the polling in `waitFor` and the editor's own delays
// still run.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

type BarProps = Partial<ComponentProps<typeof AddCard>>;

/**
 * A component rather than a plain element, because `useQuickAddCard` is a hook and needs the store
 * from the wrapper. `props` comes last so that a test can replace either callback.
 */
function View(props: BarProps) {
  return <AddCard onAdd={useQuickAddCard()} onAddMultiline={() => {}} {...props} />;
}

async function openBar(props: BarProps, tour: OnboardingTourState | null = null) {
  const service = { gate: Promise.resolve() };
  // Answers with an entity for each known phrase in `q`, located by character offsets. For "Call
  // supplier friday 10am", `start` is 14 and `end` is 14 + 12 = 26. A query without a known phrase
  // gets an empty list.
  vi.spyOn(window, 'fetch').mockImplementation(async (url) => {
    const query = new URL(String(url)).searchParams.get('q') ?? '';
    // The gate is read anew for each request, so a test can replace it after `openBar` has
    // returned.
    if (query) await service.gate;
    const items = PHRASES.flatMap(({ words, ...found }) => {
      const start = query.indexOf(words);
      const value = { ...found, type: 'value' };
      return start < 0 ? [] : { ...value, values: [value], start, end: start + words.length };
    });
    return Response.json({ entities: { 'wit$datetime:datetime': items } });
  });
  const { wrapper, sync, desktop } = await createStoreWrapper(createCardRecords());
  // Signs in with the default settings, in which date detection is on.
  desktop.signIn();
  // A different `key` makes React unmount the old view and mount a new one, which discards all
  // component state.
  const createView = (key: string) => (
    <OnboardingTourContext value={tour}>
      <View key={key} {...props} />
    </OnboardingTourContext>
  );
  const { rerender } = render(createView('first'), { wrapper });
  const open = async () => {
    await button('Add Task').click();
    // The field comes from a lazily imported module, so it can appear well after the click.
    await waitFor(() => expect(document.activeElement).toHaveAttribute('contenteditable'), LONG_WAIT);
  };
  await open();
  /** Leaves the view and comes back. */
  const reopen = () => {
    rerender(createView('second'));
    return open();
  };
  // Matching an array also checks its length, so a surplus card in the store fails the test.
  const expectCards = (cards: object[]) =>
    waitFor(() => expect([...sync.read().card.values()]).toMatchObject(cards), LONG_WAIT);
  return { service, expectCards, reopen };
}

const field = () => page.getByRole('textbox', { name: 'Add Task' });
const findMark = () => screen.findByRole('mark', {}, LONG_WAIT);

test('adds a card with its detected time, assignees and tags, and starts afresh for the next one', async () => {
  const { expectCards } = await openBar({ sectionId: 'todo' });
  await userEvent.keyboard('Call supplier friday 10am');
  await findMark();
  await expect.element(button('Due date: 3.12.27 10:00AM')).toBeVisible();
  await button('Assignees').click();
  await page.getByText('bo@example.com').click();
  await button('Save').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await button('Tags').click();
  await page.getByText('Kiln').click();
  await button('Save').click();
  await expect.element(field()).toHaveFocus();
  // The second Enter hits an empty field and must add nothing. "Sweep" then shows that the date,
  // assignees and tags were reset after the first card.
  await userEvent.keyboard('{Enter}{Enter}Sweep{Enter}');
  await expectCards([
    {
      name: 'Call supplier',
      sectionId: 'todo',
      dueDate: `${FRIDAY_AT_TEN.toISOString().slice(0, 16)}Z`,
      owners: ['bo'],
      tags: ['kiln'],
    },
    { name: 'Sweep', dueDate: null, owners: [], tags: [] },
  ]);
});

test('a day that is detected after Enter still becomes the due date, without a time', async () => {
  const { service, expectCards } = await openBar({ sectionId: 'todo' });
  let respond = () => {};
  // The promise executor runs at once, so `respond` is already the real resolver when typing
  // starts.
  service.gate = new Promise((resolve) => {
    respond = resolve;
  });
  await userEvent.keyboard('Report tomorrow{Enter}');
  // With the answer held back, the card is first stored under its full text. The late result then
  // changes both its name and its date.
  await expectCards([{ name: 'Report tomorrow', dueDate: null }]);
  respond();
  await expectCards([{ name: 'Report', dueDate: '2027-03-11' }]);
});

// Both ways end in `changeDates(NO_DATES)` of the field, which also remembers the words as
// ignored, so that they are not detected again.
test.each([
  ['its words', async () => userEvent.click(await findMark())],
  ['the date button', () => button('Due date: 3.11.27').click()],
])('a click on %s rejects a detected date and keeps the words in the name', async (_, reject) => {
  const { expectCards } = await openBar({ sectionId: 'todo' });
  await userEvent.keyboard('Song of tomorrow');
  await findMark();
  await reject();
  await expect.element(page.getByRole('mark')).not.toBeInTheDocument();
  await userEvent.keyboard('{Enter}');
  await expectCards([{ name: 'Song of tomorrow', dueDate: null }]);
});

test('deleting the detected words removes their date', async () => {
  const { expectCards } = await openBar({ sectionId: 'todo' });
  await userEvent.keyboard('Report tomorrow');
  await findMark();
  // Presses Backspace nine times: eight for "tomorrow" and one for the space before it.
  await userEvent.keyboard('{Backspace>9/}{Enter}');
  await expectCards([{ name: 'Report', dueDate: null }]);
});

test('without a section, Enter asks for one, and cancelling keeps the text', async () => {
  const { expectCards } = await openBar({ initialAssignees: ['ada'] });
  await userEvent.keyboard('Pack');
  // Without a board the button is disabled, yet it can still name the signed-in user.
  await expect.element(button('Assignees: Ada')).toBeDisabled();
  await userEvent.keyboard('{Enter}');
  await expect.element(button(/Shop/)).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(field()).toHaveFocus();
  // Continues the text that survived the cancelled picker, giving "Pack it".
  await userEvent.keyboard(' it{Enter}');
  await button(/Shop/).click();
  await button('Orders').click();
  await button('Confirm').click();
  await expectCards([{ name: 'Pack it', sectionId: 'orders', owners: ['ada'] }]);

  await expect.element(field()).toHaveFocus();
  await userEvent.keyboard('Ship');
  // Here the section is chosen before Enter, so the picker only stores it in the draft and Enter
  // adds the card directly. It has to be chosen again because the draft is emptied after every
  // card.
  await button('Board').click();
  await button(/Studio/).click();
  await button('Done').click();
  await button('Confirm').click();
  await expect.element(button('Board: Studio')).toBeVisible();
  await userEvent.keyboard('{Enter}');
  await expectCards([{ name: 'Pack it' }, { name: 'Ship', sectionId: 'done', owners: ['ada'] }]);
});

test('without a section, what was typed is still there when the user comes back', async () => {
  const { reopen } = await openBar({});
  await userEvent.keyboard('Pack');
  // Remounting loses the editor's content, so the text can only come back from the stored draft.
  await reopen();
  await expect.element(field()).toHaveTextContent('Pack');
});

/**
 * A scripted paste event inserts nothing by itself, so text appears only if the editor handles the
 * event.
 */
function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  field()
    .element()
    .dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

test('pasted lines are offered as separate cards', async () => {
  const onAddMultiline = vi.fn();
  await openBar({ sectionId: 'done', onAddMultiline });
  // Four lines, one of them blank. The blank one is dropped and the others are trimmed, hence the
  // 3 in the button's name.
  paste('Wedge\n\n Throw \nTrim');
  await button(/3/).click();
  expect(onAddMultiline).toHaveBeenCalledExactlyOnceWith({
    lines: ['Wedge', 'Throw', 'Trim'],
    sectionId: 'done',
  });
  await expect.element(field()).toHaveTextContent(/^$/);
});

test('during the guided tour there is only the text, and pasted lines become one card', async () => {
  const noop = () => {};
  const tour = {
    isOpen: true,
    steps: [],
    currentStep: 0,
    setIsOpen: noop,
    setSteps: noop,
    setCurrentStep: noop,
  };
  const { expectCards } = await openBar({ sectionId: 'todo' }, tour);
  paste('Wedge\nThrow');
  // Waiting for the text first ensures that the check for buttons runs after the paste was
  // handled.
  await expect.element(field()).toHaveTextContent('Throw');
  expect(screen.queryAllByRole('button')).toEqual([]);
  await userEvent.keyboard('{Enter}');
  // `\s` accepts either a space or a line break where the two lines were joined.
  await expectCards([{ name: expect.stringMatching(/^Wedge\sThrow$/) }]);
});
