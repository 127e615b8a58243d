/*
 * Tests in a browser what happens to the focus when the control that has it becomes disabled.
 * Buttons that disable themselves on a click must keep it, marked with `aria-disabled`, until the
 * user tabs away. A field in a disabled fieldset loses it to the body, and `useRefocusEnabled` has
 * to give it back unless the user has gone elsewhere meanwhile.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ButtonBlock } from '../buttons/ButtonBlock';
import { ButtonRounded } from '../buttons/ButtonRounded';
import { ButtonsBar } from '../buttons/ButtonsBar';
import { ConfirmDialogButton } from '../buttons/ConfirmDialogButton';
import { CtaButton } from '../buttons/CtaButton';
import { useRefocusEnabled } from './useRefocusEnabled';

afterEach(cleanup);

const save = page.getByRole('button', { name: 'Save' });
/**
 * Lets three animation frames pass one after the other, so that a focus change scheduled for a
 * coming frame has happened before the assertions.
 */
const skipFrames = async () => {
  for (const _ of [1, 2, 3]) await new Promise(requestAnimationFrame);
};

interface ActionProps {
  disabled: boolean;
  onClick: () => void;
}

/**
 * Once clicked, the button stays disabled, as nothing resets the state. The input after it gives
 * Tab a place to go.
 */
function SavedOnce({
  onSave,
  children,
}: {
  onSave: () => void;
  children: (props: ActionProps) => ReactNode;
}) {
  const [isSaved, setIsSaved] = useState(false);
  const handleClick = () => {
    onSave();
    setIsSaved(true);
  };
  return (
    <>
      {children({ disabled: isSaved, onClick: handleClick })}
      <input aria-label="Name" />
    </>
  );
}

test.each([
  ['ButtonBlock', (props: ActionProps) => <ButtonBlock {...props}>Save</ButtonBlock>],
  ['ButtonRounded', (props: ActionProps) => <ButtonRounded {...props}>Save</ButtonRounded>],
  ['ConfirmDialogButton', (props: ActionProps) => <ConfirmDialogButton {...props}>Save</ConfirmDialogButton>],
  ['CtaButton', (props: ActionProps) => <CtaButton {...props}>Save</CtaButton>],
  [
    'ButtonsBar',
    ({ disabled, onClick }: ActionProps) => (
      <ButtonsBar
        ids={['Save']}
        disabledIds={disabled ? ['Save'] : []}
        renderButton={(id) => id}
        onClick={onClick}
      />
    ),
  ],
])('a button that disables itself keeps the focus until the user leaves it: %s', async (_, renderButton) => {
  const onSave = vi.fn();
  render(<SavedOnce onSave={onSave}>{renderButton}</SavedOnce>);
  await userEvent.keyboard('{Tab}{Enter}');
  await skipFrames();
  await expect.element(save).toHaveFocus();
  await expect.element(save).toHaveAttribute('aria-disabled', 'true');
  // Either key would click a button that still reacts, so the one call counted below is that of
  // the first Enter.
  await userEvent.keyboard('{Enter} ');
  expect(onSave).toHaveBeenCalledOnce();

  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByRole('textbox')).toHaveFocus();
  await expect.element(save).toBeDisabled();
});

function PasswordForm({ isBusy }: { isBusy: boolean }) {
  useRefocusEnabled();
  return (
    <>
      <fieldset disabled={isBusy}>
        <input aria-label="Password" />
      </fieldset>
      <button type="button" aria-label="Help" />
    </>
  );
}

test.each([
  ['returns to it afterwards', '', 'Password'],
  ['stays where the user has moved it', '{Tab}', 'Help'],
])('the focus of a field that is disabled during a request %s', async (_, keys, expected) => {
  const { rerender } = render(<PasswordForm isBusy={false} />);
  await userEvent.keyboard('{Tab}');
  rerender(<PasswordForm isBusy />);
  await skipFrames();
  // Without this check, the first case would also pass if the focus had never been lost.
  expect(document.activeElement).toBe(document.body);
  // While Password is disabled, Tab can reach only Help. The first case presses nothing, so the
  // focus is still on the body when the field is enabled again.
  if (keys) await userEvent.keyboard(keys);
  rerender(<PasswordForm isBusy={false} />);
  await skipFrames();
  expect(document.activeElement?.ariaLabel).toBe(expected);
});
