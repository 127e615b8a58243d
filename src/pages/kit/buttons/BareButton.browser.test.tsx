/*
 * Drives `BareButton` with browser input, because focus, repeated keys and form submission depend
 * on what the browser does itself. The module-level mocks are shared by the tests, so their calls
 * are cleared after each one and the counts start at zero.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BareButton } from './BareButton';
import { ButtonRounded } from './ButtonRounded';

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

const onClick = vi.fn();
const onParentEvent = vi.fn();

test('a click blurs the button, while Enter and Space keep it focused', async () => {
  render(<BareButton onClick={onClick}>Save</BareButton>);
  const button = screen.getByRole('button', { name: 'Save' });

  await userEvent.click(button);
  expect(onClick).toHaveBeenCalledTimes(1);
  // After a blur the document reports the body as its active element.
  expect(document.activeElement).toBe(document.body);

  button.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  // One call from the mouse click and one from each of the two keys.
  expect(onClick).toHaveBeenCalledTimes(3);
  expect(document.activeElement).toBe(button);
});

test('a held key calls onClick once and does not propagate to ancestors', async () => {
  render(
    // biome-ignore lint/a11y/noStaticElementInteractions: simulates a screen's shortcut handler
    <div onKeyDown={onParentEvent}>
      <BareButton onClick={onClick}>Save</BareButton>
    </div>,
  );
  screen.getByRole('button').focus();
  // The key goes down three times before it is released; the second and third are repeats, which
  // the button swallows without calling `onClick`.
  await userEvent.keyboard('{Enter>3/}');
  expect(onClick).toHaveBeenCalledTimes(1);
  expect(onParentEvent).not.toHaveBeenCalled();
});

test('Enter on a submit button submits its form once', async () => {
  // Preventing the default keeps the form from navigating away from the test page.
  const submit = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
  render(
    <form onSubmit={submit}>
      <BareButton type="submit" onClick={onClick}>
        Save
      </BareButton>
    </form>,
  );
  screen.getByRole('button').focus();
  // The key handler leaves submit buttons alone, so the browser turns Enter into a click. That
  // click both calls `onClick` and submits the form.
  await userEvent.keyboard('{Enter}');
  expect(submit).toHaveBeenCalledTimes(1);
  expect(onClick).toHaveBeenCalledTimes(1);
});

test('skips onClick when a descendant prevents the default, but still applies onClickOptions', async () => {
  render(
    // biome-ignore lint/a11y: simulates a clickable row
    <div onClick={onParentEvent}>
      <BareButton onClick={onClick} onClickOptions={{ stopPropagation: true }}>
        {/* biome-ignore lint/a11y: simulates a nested link that handles the click */}
        <i onClick={(event) => event.preventDefault()}>Save</i>
      </BareButton>
    </div>,
  );
  // The handler of the inner element runs first, so the button already sees a prevented event. It
  // still stops the propagation before it skips `onClick`.
  await userEvent.click(screen.getByText('Save'));
  expect(onClick).not.toHaveBeenCalled();
  expect(onParentEvent).not.toHaveBeenCalled();
});

test('a button keeps its size while it shows a spinner', () => {
  const renderButton = (isLoading: boolean) => <ButtonRounded isLoading={isLoading}>Publish</ButtonRounded>;
  const { rerender } = render(renderButton(false));
  const readSize = () => {
    const { width, height } = screen.getByRole('button').getBoundingClientRect();
    return [width, height];
  };
  const size = readSize();
  // Updates the same button in place, so both sizes are measured in the same surroundings.
  rerender(renderButton(true));
  expect(readSize()).toEqual(size);
});
