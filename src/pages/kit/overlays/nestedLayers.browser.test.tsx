/*
 * Exercises nested popups in a real browser: a dialog contains a menu, and the menu contains a
 * date picker. `Page` builds that chain, and `usePopup` gives the two inner popups their open
 * state, outside click and Escape handling. The tests act by keyboard or pointer and then poll
 * through `expectShown` and `expectFocus`, because layers and focus may change some time after the
 * input.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BareButton } from '../buttons/BareButton';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { DropdownMenu } from '../menus/dropdown/DropdownMenu';
import { BackdropCardModal } from '../modals/BackdropCardModal';
import { Tooltip2 } from '../tooltips/Tooltip2';
import { preventParentDrag } from './preventParentDrag';
import { useOutSideClick } from './useOutSideClick';

afterEach(cleanup);

/** Sets up a popup in the same way as the screens: it closes on an outside click and on Escape. */
function usePopup() {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const close = () => setIsOpen(false);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close)];
  // The opener counts as inside, so a click on it is left to `toggle`. While the popup is closed
  // the handler is undefined, so outside clicks do nothing.
  useOutSideClick([opener, content], isOpen ? close : undefined);
  return { isOpen, opener, content, shortcuts, toggle: () => setIsOpen(!isOpen) };
}

/**
 * Works alone or inside `Menu`. There its button is part of the menu's content, which makes the
 * picker a popup nested in the menu.
 */
function DatePicker() {
  const popup = usePopup();
  return (
    <>
      <BareButton ref={popup.opener} onClick={popup.toggle}>
        Due date
      </BareButton>
      <Tooltip2 from={popup.opener} isVisible={popup.isOpen} position="right-start">
        <KeyboardShortcutsGlobalOverride shortcuts={popup.shortcuts}>
          <div ref={popup.content} data-testid="picker">
            <BareButton onClick={() => {}}>14 March</BareButton>
          </div>
        </KeyboardShortcutsGlobalOverride>
      </Tooltip2>
    </>
  );
}

function Menu() {
  const popup = usePopup();
  return (
    <>
      <BareButton ref={popup.opener} onClick={popup.toggle}>
        More
      </BareButton>
      <DropdownMenu from={popup.opener} isVisible={popup.isOpen} position="bottom-start">
        <KeyboardShortcutsGlobalOverride shortcuts={popup.shortcuts}>
          <div ref={popup.content} data-testid="menu">
            <DropdownMenu.Item onClick={() => {}}>Archive</DropdownMenu.Item>
            <DatePicker />
          </div>
        </KeyboardShortcutsGlobalOverride>
      </DropdownMenu>
    </>
  );
}

/**
 * The order of the content matters to the keyboard test: the title input takes the focus when the
 * dialog opens, and one Tab from there must reach the menu's button.
 */
function Page() {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  return (
    <I18nProvider {...englishLocaleData}>
      <BareButton ref={opener} onClick={() => setIsOpen(true)}>
        Open
      </BareButton>
      <BackdropCardModal isVisible={isOpen} fromRef={opener} onClose={() => setIsOpen(false)}>
        <h2>Card</h2>
        <input data-autofocus aria-label="Title" />
        <Menu />
      </BackdropCardModal>
    </I18nProvider>
  );
}

/**
 * `findByRole` waits for the button to appear, so this can directly follow the action that opens
 * its layer.
 */
const button = (name: string) => screen.findByRole('button', { name });
/**
 * The `queryBy` functions return null for a missing element instead of throwing, so closed layers
 * can be checked too.
 */
const shown = () => ({
  dialog: screen.queryByRole('dialog') !== null,
  menu: screen.queryByTestId('menu') !== null,
  picker: screen.queryByTestId('picker') !== null,
});
/**
 * Compares all three flags together, so a step that closes one layer too many fails as well.
 */
const expectShown = (expected: ReturnType<typeof shown>) => waitFor(() => expect(shown()).toEqual(expected));
/**
 * Finds the button first and then polls, because the focus may arrive later than the element.
 */
const expectFocus = async (name: string) => {
  const element = await button(name);
  await waitFor(() => expect(document.activeElement).toBe(element));
};

test('nested layers open by keyboard, and each Escape closes one and restores the focus', async () => {
  render(<Page />);
  (await button('Open')).focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByLabelText('Title')));
  // Tab goes from the title input to "More", and Enter opens the menu, which must move the focus
  // to its first item.
  await userEvent.keyboard('{Tab}{Enter}');
  await expectFocus('Archive');
  await userEvent.keyboard('{Tab}{Enter}');
  await expectShown({ dialog: true, menu: true, picker: true });
  // Unlike the menu, the picker is not required to take the focus when it opens; one Tab must lead
  // into it.
  await userEvent.keyboard('{Tab}');
  await expectFocus('14 March');

  // The layers close from the inside out, and the focus returns to the button that opened each
  // one: "Due date", then "More", then "Open".
  await userEvent.keyboard('{Escape}');
  await expectFocus('Due date');
  await expectShown({ dialog: true, menu: true, picker: false });
  await userEvent.keyboard('{Escape}');
  await expectFocus('More');
  await expectShown({ dialog: true, menu: false, picker: false });
  await userEvent.keyboard('{Escape}');
  await expectShown({ dialog: false, menu: false, picker: false });
  await expectFocus('Open');
});

test('each click on the backdrop closes only the innermost layer', async () => {
  render(<Page />);
  await userEvent.click(await button('Open'));
  await userEvent.click(await button('More'));
  await userEvent.click(await button('Due date'));
  await expectShown({ dialog: true, menu: true, picker: true });

  const backdrop = document.querySelector('.BackdropModal__backdrop') as Element;
  // Clicks 5 px from the top left corner, because the default point is the centre of the element,
  // where the dialog could be in the way.
  const clickBackdrop = () => userEvent.click(backdrop, { position: { x: 5, y: 5 } });
  // The backdrop lies outside both the picker and the menu, yet a click may close only one layer:
  // first the picker, then the menu, and finally the dialog.
  await clickBackdrop();
  await expectShown({ dialog: true, menu: true, picker: false });
  await clickBackdrop();
  await expectShown({ dialog: true, menu: false, picker: false });
  await clickBackdrop();
  await expectShown({ dialog: false, menu: false, picker: false });
});

test('pressing Escape three times in quick succession closes all three layers', async () => {
  render(<Page />);
  await userEvent.click(await button('Open'));
  await userEvent.click(await button('More'));
  await userEvent.click(await button('Due date'));
  await expectShown({ dialog: true, menu: true, picker: true });
  // One call sends all three presses without waiting for a layer to disappear, so a later press
  // may come while an inner layer is still closing. It must then go to the next layer and not be
  // lost.
  await userEvent.keyboard('{Escape}{Escape}{Escape}');
  await expectShown({ dialog: false, menu: false, picker: false });
});

test('a press on a control that must not start a drag closes an open menu', async () => {
  // The margin keeps "Done" away from the open menu, which could otherwise cover it. Its
  // `preventParentDrag` handler must not keep the menu from noticing the press.
  render(
    <I18nProvider {...englishLocaleData}>
      <Menu />
      <button type="button" style={{ marginInlineStart: 400 }} onPointerDown={preventParentDrag}>
        Done
      </button>
    </I18nProvider>,
  );
  await userEvent.click(screen.getByRole('button', { name: 'More' }));
  await screen.findByTestId('menu');
  await userEvent.click(screen.getByRole('button', { name: 'Done' }));
  await waitFor(() => expect(screen.queryByTestId('menu')).toBeNull());
});

test('a menu closes when Tab leaves it', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <Menu />
      <button type="button">Done</button>
    </I18nProvider>,
  );
  (await button('More')).focus();
  await userEvent.keyboard('{Enter}');
  await expectFocus('Archive');
  await userEvent.keyboard('{Tab}');
  await expectFocus('Due date');
  // Moving from "Archive" to "Due date" stays within the menu, so it must remain open. Only the
  // next Tab, to "Done", leaves it.
  expect(shown().menu).toBe(true);
  await userEvent.keyboard('{Tab}');
  await expectFocus('Done');
  await waitFor(() => expect(screen.queryByTestId('menu')).toBeNull());
});

test('Escape returns the focus to the button of a popover in which something has been clicked', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <DatePicker />
    </I18nProvider>,
  );
  await userEvent.click(await button('Due date'));
  await userEvent.click(await button('14 March'));
  // Clicking the date has left the focus on the body, so Escape has to work with no focused
  // element inside the popover.
  expect(document.activeElement).toBe(document.body);
  await userEvent.keyboard('{Escape}');
  await expectFocus('Due date');
});

// `as const` keeps the literal types, so that `pointerButton` is accepted as the `button` option
// of `click`.
test.each([
  ['left', 'More', Menu],
  ['right', 'More', Menu],
  ['left', 'Due date', DatePicker],
] as const)(
  'a %s click that closes the popup of "%s" does nothing else',
  async (pointerButton, name, Popup) => {
    const onClick = vi.fn();
    render(
      <I18nProvider {...englishLocaleData}>
        <Popup />
        <button type="button" style={{ marginInlineStart: 400 }} onClick={onClick}>
          Done
        </button>
      </I18nProvider>,
    );
    // Each case renders just one kind of popup, so either flag tells whether it is open.
    const isOpen = () => shown().menu || shown().picker;
    await userEvent.click(await button(name));
    await waitFor(() => expect(isOpen()).toBe(true));
    await userEvent.click(await button('Done'), { button: pointerButton });
    await waitFor(() => expect(isOpen()).toBe(false));
    // The click that closed the popup must not reach the button. The next one, with nothing open,
    // must arrive exactly once, which shows that clicks are blocked only for the closing one.
    expect(onClick).not.toHaveBeenCalled();
    await userEvent.click(await button('Done'));
    expect(onClick).toHaveBeenCalledOnce();
  },
);
