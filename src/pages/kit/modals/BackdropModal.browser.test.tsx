/*
 * Exercises `BackdropModal` in a real browser: its animations and their timing, where the focus
 * goes, and which clicks and keys close it. Most tests open the dialog through `Page`, which has
 * an opener button and two fields; others use a confirmation or `openModal`. A closed dialog stays
 * in the document, inert, until its leaving animation ends, so tests that check for closing either
 * look for that state or wait for the dialog to disappear.
 */
import '../tokens.css';
import '../base.css';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BareButton } from '../buttons/BareButton';
import { TextField } from '../fields/TextField';
import { BackdropModal, type BackdropModalProps } from './BackdropModal';
import { CardModalContent } from './CardModalContent';
import { CardModalContentHeader } from './CardModalContentHeader';
import { ConfirmModal } from './ConfirmModal';
import { ModalRoot } from './ModalRoot';
import { type ModalProps, openModal } from './openModal';
import { BackdropModalPhase } from './useBackdropModalPhase';

// One test replaces `document.hidden` and `requestAnimationFrame`; without the restore, later
// tests would run as if the window were hidden.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

const dialog = () => screen.queryByRole('dialog');
const backdrop = () => document.querySelector('.BackdropModal__backdrop') as HTMLElement;

/**
 * `props` is spread last, so a test can switch off a default by passing `undefined`, as with
 * `fromRef` or `onClose`. The autofocused field comes second, which tells autofocus apart from
 * merely focusing the first control.
 */
function Page({ children, ...props }: Partial<BackdropModalProps>) {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  return (
    <>
      <BareButton
        ref={opener}
        style={{ position: 'absolute', top: 80, left: 60, width: 40, height: 40 }}
        onClick={() => setIsOpen(true)}
      >
        Open
      </BareButton>
      <BackdropModal isVisible={isOpen} fromRef={opener} onClose={() => setIsOpen(false)} {...props}>
        {children ?? (
          <>
            <TextField placeholder="First" />
            <TextField placeholder="Title" autoFocus />
          </>
        )}
      </BackdropModal>
    </>
  );
}

test('animates from its opener, reports each animation end and locks page scrolling while open', async () => {
  const onAnimationEnd = vi.fn();
  render(<Page onAnimationEnd={onAnimationEnd} />);
  await userEvent.click(screen.getByText('Open'));
  await waitFor(() => expect(onAnimationEnd.mock.calls).toEqual([[BackdropModalPhase.ENTER]]));
  // The offsets lead from the centre of the window to the centre of the opener, which is at x = 60
  // + 40 / 2 = 80 and y = 80 + 40 / 2 = 100. In a window 1000 pixels wide, x is 80 - 500 = -420px.
  const { style } = dialog() as HTMLElement;
  expect([
    style.getPropertyValue('--BackdropModal__modal-x'),
    style.getPropertyValue('--BackdropModal__modal-y'),
  ]).toEqual([`${80 - window.innerWidth / 2}px`, `${100 - window.innerHeight / 2}px`]);
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Title')));
  expect(document.body.className).toContain('BackdropModal__body--withBackdrop');

  fireEvent.keyDown(window, { key: 'Escape', code: 'Escape' });
  // Escape only starts the leaving animation; the dialog is removed afterwards, and `LEAVE` is
  // reported as well.
  expect(dialog()).not.toBeNull();
  await waitFor(() => expect(dialog()).toBeNull());
  expect(onAnimationEnd.mock.calls).toEqual([[BackdropModalPhase.ENTER], [BackdropModalPhase.LEAVE]]);
  await waitFor(() => expect(document.body.className).not.toContain('withBackdrop'));
});

/** On a busy machine, the animation could otherwise end before a test has looked at it. */
function LongAnimations() {
  return <style>{'.BackdropModal, .BackdropModal * { animation-duration: 60s !important; }'}</style>;
}

/** When the running animations began. Their `currentTime` depends on how busy the machine is. */
const getAnimationStarts = () => document.getAnimations().map(({ startTime }) => Number(startTime));

/**
 * Blocks the thread until 20 ms after its first render began. `start` is kept in state, so later
 * renders don't wait again once that time has passed.
 */
function SlowContent({ onRender }: { onRender: (start: number) => void }) {
  const [start] = useState(() => performance.now());
  onRender(start);
  while (performance.now() < start + 20);
  return <TextField placeholder="Title" />;
}

test('the time that a slow dialog takes to render counts as part of its animation', () => {
  const onRender = vi.fn();
  render(
    <>
      <LongAnimations />
      <Page fromRef={undefined}>
        <SlowContent onRender={onRender} />
      </Page>
    </>,
  );
  act(() => screen.getByText('Open').click());
  const starts = getAnimationStarts();
  expect(starts).toHaveLength(2);
  // An animation that hasn't started has a `startTime` of null, which `Number` turns into 0, so
  // this also proves that both are under way.
  expect(Math.min(...starts)).toBeGreaterThan(0);
  // The first render call marks the moment before the blocking began. A start no later than that
  // means the 20 ms are already part of the animation.
  expect(Math.max(...starts)).toBeLessThanOrEqual(onRender.mock.calls[0]?.[0]);
});

test('the animation begins at the click, rounded so that its end falls on the nearest frame', async () => {
  render(
    <>
      <LongAnimations />
      <Page fromRef={undefined} />
    </>,
  );
  let clickTime = 0;
  // Runs in the capture phase on the window, before React handles the click, and holds it up for
  // 20 ms. An animation that started from the current time instead of the event's time would
  // therefore be clearly late.
  const delay = ({ timeStamp }: MouseEvent) => {
    clickTime = timeStamp;
    while (performance.now() < clickTime + 20);
  };
  addEventListener('click', delay, { capture: true, once: true });
  await userEvent.click(screen.getByText('Open'));
  const starts = getAnimationStarts();
  expect(starts).toHaveLength(2);
  // Half a frame of a 60 Hz display earlier.
  for (const start of starts) expect(start).toBeCloseTo(clickTime - 8.3, 0);
});

test('text typed while the dialog is still opening reaches its field', async () => {
  render(
    <>
      <LongAnimations />
      <Page />
    </>,
  );
  screen.getByText('Open').focus();
  // The letters follow Enter without any wait, so a field that got the focus late would miss the
  // first ones.
  await userEvent.keyboard('{Enter}Buy');
  // Confirms that the dialog was still entering when the text arrived; otherwise the test would
  // prove nothing.
  expect(document.querySelector('.BackdropModal--preEnter, .BackdropModal--enter')).not.toBeNull();
  expect(screen.getByPlaceholderText('Title')).toHaveProperty('value', 'Buy');
});

test('opens and closes while the window is hidden', async () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  // Returns an id but never runs the callback, as in a hidden page, where browsers pause animation
  // frames. The dialog must get through its phases without them.
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(1);
  const onAnimationEnd = vi.fn();
  render(<Page onAnimationEnd={onAnimationEnd} />);
  screen.getByText('Open').click();
  await waitFor(() => expect(onAnimationEnd).toHaveBeenLastCalledWith(BackdropModalPhase.ENTER));
  backdrop().click();
  await waitFor(() => expect(dialog()).toBeNull());
});

test('dragging a text selection onto the backdrop does not close the dialog', async () => {
  render(<Page />);
  await userEvent.click(screen.getByText('Open'));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Title')));
  // When a press and its release hit different elements, the browser sends the click to their
  // common ancestor, so a click can arrive although the user only selected text.
  await userEvent.dragAndDrop(screen.getByPlaceholderText('Title'), backdrop(), {
    targetPosition: { x: 5, y: 5 },
  });
  // A closing dialog is still in the document, so its mere presence would not show that it stayed
  // open.
  expect((dialog() as HTMLElement).closest('[data-closing]')).toBeNull();
});

test('ConfirmModal ignores backdrop clicks while closing, then calls onLeave', async () => {
  const log: string[] = [];
  // The handlers only log. The dialog stays visible until the test rerenders it, so the first
  // backdrop click still counts as a decline.
  const handlers = { onAccept: () => log.push('accept'), onDecline: () => log.push('decline') };
  const confirmModal = (isVisible: boolean) => (
    <I18nProvider {...englishLocaleData}>
      <ConfirmModal
        {...handlers}
        isVisible={isVisible}
        headerElement="Delete?"
        mainElement="It is gone for good."
        onLeave={() => log.push('left')}
      />
    </I18nProvider>
  );
  const { rerender } = render(confirmModal(true));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Accept' })));
  await userEvent.keyboard('{Enter}');
  await userEvent.click(backdrop(), { position: { x: 5, y: 5 } });
  rerender(confirmModal(false));
  // Clicks directly, without waiting, so that the click arrives while the dialog is leaving. It
  // must not add a second "decline".
  backdrop().click();
  expect(log).toEqual(['accept', 'decline']);
  await waitFor(() => expect(log).toEqual(['accept', 'decline', 'left']));
});

function Hosted(props: ModalProps & Pick<BackdropModalProps, 'onAnimationEnd'>) {
  return (
    <BackdropModal {...props}>
      <TextField placeholder="Title" autoFocus />
    </BackdropModal>
  );
}

test('a dialog shown by openModal animates out, and the focus returns at once', async () => {
  const onAnimationEnd = vi.fn();
  render(
    <>
      <BareButton onClick={() => void openModal(Hosted, { onAnimationEnd })}>Open</BareButton>
      <ModalRoot />
    </>,
  );
  screen.getByText('Open').focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(onAnimationEnd).toHaveBeenCalled());
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Title')));
  fireEvent.keyDown(window, { key: 'Escape', code: 'Escape' });
  // No `waitFor` here: the focus has to return with the key press, while the dialog is still
  // animating out and already inert.
  expect(document.activeElement).toBe(screen.getByText('Open'));
  expect(dialog()?.closest('[inert]')).toBeTruthy();
  await waitFor(() => expect(dialog()).toBeNull());
  expect(onAnimationEnd).toHaveBeenLastCalledWith(BackdropModalPhase.LEAVE);
});

test('a click beside a dialog that must be answered leaves the focus in its field', async () => {
  // Without `onClose` the dialog can't be dismissed. A click on a spot that can't take the focus
  // would normally blur the field.
  render(<Page onClose={undefined} />);
  await userEvent.click(screen.getByText('Open'));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Title')));
  await userEvent.click(backdrop(), { position: { x: 5, y: 5 } });
  expect(document.activeElement).toBe(screen.getByPlaceholderText('Title'));
});

test('Escape in a confirmation that a click has opened from a dialog returns to the clicked button', async () => {
  render(
    <>
      <BackdropModal isVisible>
        <BareButton>Close</BareButton>
        <BareButton onClick={() => void openModal(Hosted)}>Complete</BareButton>
      </BackdropModal>
      <ModalRoot />
    </>,
  );
  // The focus starts on "Close", so ending on "Complete" shows that the clicked button is
  // remembered, not the one that was focused first.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('Close')));
  await userEvent.click(screen.getByText('Complete'));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Title')));
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('Complete')));
});

/**
 * Drops `fromRef` in the same update that hides the dialog. By the time the focus should return,
 * only the dialog itself can still know the opener.
 */
function ForgetfulPage() {
  const opener = useRef<HTMLButtonElement>(null);
  const [menu, setMenu] = useState<{ fromRef: typeof opener } | null>(null);
  return (
    <>
      <BareButton ref={opener} onClick={() => setMenu({ fromRef: opener })}>
        Remind me
      </BareButton>
      <BackdropModal isVisible={menu !== null} fromRef={menu?.fromRef} onClose={() => setMenu(null)}>
        <BareButton onClick={vi.fn()}>Next month</BareButton>
      </BackdropModal>
    </>
  );
}

test('Escape after a click in a dialog returns to the opener, even if only an open dialog knows it', async () => {
  render(<ForgetfulPage />);
  await userEvent.click(screen.getByText('Remind me'));
  await userEvent.click(screen.getByText('Next month'));
  // A mouse click on the button leaves the focus on the body, so Escape has to work without any
  // focused element in the dialog.
  expect(document.activeElement).toBe(document.body);
  await userEvent.keyboard('{Escape}');
  expect(document.activeElement).toBe(screen.getByText('Remind me'));
});

test('the second half of a double click neither closes a new dialog nor reopens a closed one', () => {
  // False if the dialog is inert, and also if there is none, because `undefined` is not `null`.
  const isOpen = () => dialog()?.closest('[inert]') === null;
  render(<Page />);
  // `detail` is the click count: 1 for a single click or the first half of a double click, 2 for
  // the second half, which may hit whatever has just appeared under the pointer.
  fireEvent.click(screen.getByText('Open'), { detail: 1 });
  fireEvent.click(backdrop(), { detail: 2 });
  expect(isOpen()).toBe(true);

  fireEvent.click(backdrop(), { detail: 1 });
  fireEvent.click(screen.getByText('Open'), { detail: 2 });
  expect(isOpen()).toBe(false);

  // A fresh single click must reopen the dialog, even though nothing has waited for the previous
  // one to finish leaving.
  fireEvent.click(screen.getByText('Open'), { detail: 1 });
  expect(isOpen()).toBe(true);
});

/**
 * Every typed character adds four rows of 20 pixels, so "a" gives 80 pixels, "ab" 160 and "abc"
 * 240, after the initial 8 rows, or 160 pixels.
 */
function Matches({ initialCount }: { initialCount: number }) {
  const [count, setCount] = useState(initialCount);
  return (
    <>
      <TextField placeholder="Search" autoFocus onChange={(value) => setCount(value.length * 4)} />
      <div data-testid="matches" style={{ height: count * 20 }} />
    </>
  );
}

test('typing moves a field in a centred dialog only if the content would reach beyond the window', async () => {
  render(
    <BackdropModal isVisible>
      <Matches initialCount={8} />
    </BackdropModal>,
  );
  const field = await screen.findByPlaceholderText('Search');
  await waitFor(() => expect(document.activeElement).toBe(field));
  // Unlike its bounding box, a dialog's offset doesn't move with its entering animation.
  const { offsetTop: top, offsetHeight: height } = dialog() as HTMLElement;
  // Compares the space below the dialog with the space above it; 2 pixels of difference allow for
  // rounding.
  expect(Math.abs(window.innerHeight - 2 * top - height)).toBeLessThanOrEqual(2);
  for (const text of ['a', 'b', 'c']) {
    await userEvent.type(field, text);
    // Going from 160 to 80 pixels of rows would lower the top of a newly centred dialog by 40
    // pixels, far more than the 1 allowed here.
    expect(Math.abs((dialog() as HTMLElement).offsetTop - top)).toBeLessThanOrEqual(1);
  }
  // 100 characters make 400 rows, or 8000 pixels. Now the dialog has to move or limit its height
  // to stay inside the window.
  await userEvent.fill(field, 'a'.repeat(100));
  const { offsetTop, offsetHeight } = dialog() as HTMLElement;
  expect(offsetTop + offsetHeight).toBeLessThan(window.innerHeight);
});

test('a dialog whose first control is the close button starts on its heading', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <Page>
        <CardModalContentHeader>Shortcuts</CardModalContentHeader>
        <CardModalContent />
      </Page>
    </I18nProvider>,
  );
  await userEvent.click(screen.getByText('Open'));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('heading')));
  // Space would press the close button if that had the focus; on the heading it must do nothing.
  await userEvent.keyboard(' ');
  expect(dialog()?.closest('[inert]')).toBeNull();
  // One Tab leads from the heading to the close button, and Space then presses it.
  await userEvent.keyboard('{Tab} ');
  await waitFor(() => expect(dialog()).toBeNull());
});
