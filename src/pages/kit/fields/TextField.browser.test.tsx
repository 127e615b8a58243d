/*
 * Tests `TextField` and `PasswordField` in a real browser, because focus, scrolling, selection and
 * typed keys are the browser's own work. Several cases concern `autoFocus`: which field gets it,
 * when it scrolls, and when it leaves the focus elsewhere. The animation cases render the same
 * tree twice, first as animating and then at rest, to separate what happens at once from what is
 * delayed.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { AnimationContext, AnimationContextProviderWrapper } from '../animation/AnimationContext';
import { rafBatch } from '../utils/rafBatch';
import { PasswordField } from './PasswordField';
import { TextField } from './TextField';

afterEach(cleanup);

/**
 * A password field is found by this only while its text is shown, as a hidden one has no textbox
 * role.
 */
const field = (name: string) => screen.getByRole('textbox', { name });

test('the first enabled field with autoFocus gets the focus', () => {
  render(
    <>
      <TextField aria-label="Title" autoFocus disabled />
      <TextField aria-label="Name" autoFocus />
      <TextField aria-label="Email" autoFocus />
    </>,
  );
  // The disabled field is passed over, and the later field doesn't take the focus away again.
  expect(document.activeElement).toBe(field('Name'));
});

test('autoFocus scrolls to the field only when its ancestor has finished animating', async () => {
  // The field lies below 500 pixels of empty space in a pane 100 pixels high, so it can only come
  // into view by scrolling.
  const pane = (isAnimating: boolean) => (
    <AnimationContextProviderWrapper isAnimating={isAnimating}>
      <div data-testid="pane" style={{ height: 100, overflow: 'auto' }}>
        <div style={{ height: 500 }} />
        <TextField aria-label="Name" autoFocus />
      </div>
    </AnimationContextProviderWrapper>
  );
  const { rerender } = render(pane(true));
  expect(document.activeElement).toBe(field('Name'));
  // The focus has already moved, but the scrolling has to wait, as it could disturb the running
  // animation.
  expect(screen.getByTestId('pane').scrollTop).toBe(0);

  rerender(pane(false));
  await waitFor(() => expect(screen.getByTestId('pane').scrollTop).toBeGreaterThan(0));
});

/**
 * Replaces itself with a focused field during the first keydown, when the browser has yet to
 * insert that key's character.
 */
function Row() {
  const [isEditing, setIsEditing] = useState(false);
  return isEditing ? (
    <TextField aria-label="Name" autoFocus />
  ) : (
    <div role="option" aria-selected={false} tabIndex={0} onKeyDown={() => setIsEditing(true)}>
      Household
    </div>
  );
}

test('a key whose keydown handler shows a field is not typed into it', async () => {
  render(<Row />);
  screen.getByRole('option').focus();
  await userEvent.keyboard('nab');
  // The "n" only opens the field, while "a" and "b" are typed into it.
  expect(field('Name')).toHaveProperty('value', 'ab');
});

test('a mousedown on the padding focuses the input', async () => {
  const onFocus = vi.fn();
  const { container } = render(<TextField aria-label="Name" startElement={<svg />} onFocus={onFocus} />);
  // A scripted event doesn't move the focus by itself, so the focus must come from the component's
  // own handler.
  container.querySelector('.TextField__box')?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(document.activeElement).toBe(field('Name'));
  expect(onFocus).toHaveBeenCalledOnce();
});

test('the error text is an alert that describes the input', () => {
  const { rerender } = render(<TextField aria-label="Email" errorText="Invalid email" />);
  // `errorText` alone shows nothing. It takes `mode="error"` as well.
  expect(screen.queryByRole('alert')).toBeNull();

  rerender(<TextField aria-label="Email" errorText="Invalid email" mode="error" />);
  const alert = screen.getByRole('alert');
  expect(alert.textContent).toBe('Invalid email');
  expect(field('Email').getAttribute('aria-describedby')).toBe(alert.id);
  expect(field('Email').ariaInvalid).toBe('true');
});

test.each([
  ['form', undefined],
  ['div', 'dialog'],
] as const)('a delayed autoFocus leaves the focus in a later field of the same %s', async (Scope, role) => {
  const form = (isAnimating: boolean) => (
    <AnimationContextProviderWrapper isAnimating={isAnimating}>
      <Scope role={role}>
        <TextField autoFocus aria-label="Email" value="" onChange={() => {}} />
        <input aria-label="Password" />
      </Scope>
      <AnimationContext.Consumer>{(state) => !state.isAnimating && 'At rest'}</AnimationContext.Consumer>
    </AnimationContextProviderWrapper>
  );
  const { rerender } = render(form(true));
  // The user moves on while the animation still runs, and its end must not pull the focus back to
  // the first field.
  screen.getByLabelText('Password').focus();
  rerender(form(false));
  // This text appears once the context reports the end of the animation, so the check can't run
  // before that.
  await screen.findByText('At rest');
  // Lets one more `rafBatch` callback pass, because a focus that moves late would otherwise go
  // unnoticed.
  await new Promise<void>((resolve) => rafBatch(resolve));
  expect(document.activeElement).toBe(screen.getByLabelText('Password'));
});

// The first click selects a whole number, as in [0, 3] for "125". If `autoFocus` has already
// selected it, the click places the caret instead, except that a lone 0 stays selected, ready to
// be overwritten.
test.each([
  ['a number', '125', false, [0, 3]],
  ['a selected number, whose caret the user wants to place', '125', 'select', [0, 0]],
  ['a selected 0', '0', 'select', [0, 1]],
] as const)('the first click into %s', async (_, defaultValue, autoFocus, expected) => {
  render(
    <TextField aria-label="Hours" inputMode="decimal" defaultValue={defaultValue} autoFocus={autoFocus} />,
  );
  const input = field('Hours') as HTMLInputElement;
  const readSelection = () => [input.selectionStart, input.selectionEnd];
  // This point is left of the first digit's middle, so a click that just places the caret gives
  // [0, 0].
  const left = { position: { x: 2, y: 5 } };
  await userEvent.click(input, left);
  expect(readSelection()).toEqual(expected);
  // The second click places the caret in all three cases.
  await userEvent.click(input, left);
  expect(readSelection()).toEqual([0, 0]);
});

/**
 * The provider supplies the messages, from which the button gets the name "Show" that the test
 * looks for.
 */
function Password() {
  const [value, setValue] = useState('');
  return (
    <I18nProvider {...englishLocaleData}>
      <PasswordField placeholder="Password" value={value} onChange={setValue} />
    </I18nProvider>
  );
}

test('the user can go on typing a password after showing it', async () => {
  render(<Password />);
  // A hidden password has no role.
  const input = screen.getByLabelText('Password');
  await userEvent.click(input);
  await userEvent.keyboard('kiln');
  await userEvent.click(screen.getByRole('button', { name: 'Show' }));
  // These keys reach the field only if the click on the button has left the focus there, with the
  // caret still behind "kiln".
  await userEvent.keyboard('cone');
  // The element found before the click is still the field, since showing the password changes its
  // `type` without replacing it.
  expect(input).toHaveProperty('value', 'kilncone');
});
