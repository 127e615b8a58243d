/*
 * Checks the promise that `openModal` returns against a mounted `ModalRoot`: what it resolves with
 * when the modal closes, is replaced or loses its root. The two sample modals cover both ways of
 * closing, the `onClose` prop and the `useModal` hook.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { ModalRoot } from './ModalRoot';
import { type ModalProps, openModal, useModal } from './openModal';

// Unmounts the root of each test, so that its dispatcher does not stay registered for the next
// one.
afterEach(cleanup);

/**
 * Outlives the modal that set it, which lets a test call `onClose` after that modal has been
 * replaced.
 */
let closeBoard: (wasDeleted?: boolean) => void;

function BoardModal({ board, onClose }: ModalProps<boolean> & { board: string }) {
  closeBoard = onClose;
  return <p>{board}</p>;
}

function HelpModal() {
  const { close } = useModal();
  return (
    <button type="button" onClick={() => close('read')}>
      Help
    </button>
  );
}

const settle = (promise: Promise<unknown>) =>
  act(async () => {
    await promise;
  });

test('resolves with the value passed to onClose', async () => {
  render(<ModalRoot />);
  // The initial value is there for TypeScript, which cannot tell that `act` runs the assignment
  // before `result` is read.
  let result: Promise<boolean | undefined> = Promise.resolve(undefined);
  act(() => {
    result = openModal(BoardModal, { board: 'Spring collection' });
  });
  await screen.findByText('Spring collection');
  act(() => closeBoard(true));
  await expect(result).resolves.toBe(true);
  expect(screen.queryByText('Spring collection')).toBeNull();
});

test('a new modal replaces the open one and ignores its late onClose call', async () => {
  render(<ModalRoot />);
  let first: Promise<unknown> = Promise.resolve();
  let second: Promise<unknown> = Promise.resolve();
  act(() => {
    first = openModal(BoardModal, { board: 'Spring collection' });
  });
  await screen.findByText('Spring collection');
  act(() => {
    second = openModal(HelpModal);
  });
  await settle(first);
  await expect(first).resolves.toBeUndefined();

  // This `onClose` belongs to the replaced modal. If it closed the current one, the Help button
  // would be gone on the next line.
  act(() => closeBoard(true));
  act(() => screen.getByText('Help').click());
  await expect(second).resolves.toBe('read');
  expect(screen.queryByText('Help')).toBeNull();
});

test('resolves with undefined when ModalRoot unmounts, and throws afterwards', async () => {
  const { unmount } = render(<ModalRoot />);
  let result: Promise<unknown> = Promise.resolve();
  act(() => {
    result = openModal(HelpModal);
  });
  unmount();
  await expect(result).resolves.toBeUndefined();
  expect(() => openModal(HelpModal)).toThrow('openModal(): there is no ModalRoot on this page');
});
