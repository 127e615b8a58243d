import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { ModalRoot } from './ModalRoot';
import { type ModalProps, openModal, useModal } from './openModal';

afterEach(cleanup);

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

test('a modal gives what it closes with', async () => {
  render(<ModalRoot />);
  let answer: Promise<boolean | undefined> = Promise.resolve(undefined);
  act(() => {
    answer = openModal(BoardModal, { board: 'Spring collection' });
  });
  screen.getByText('Spring collection');
  act(() => closeBoard(true));
  await expect(answer).resolves.toBe(true);
  expect(screen.queryByText('Spring collection')).toBeNull();
});

test('the next modal takes the place of the open one, whose late answer closes nothing', async () => {
  render(<ModalRoot />);
  let first: Promise<unknown> = Promise.resolve();
  let second: Promise<unknown> = Promise.resolve();
  act(() => {
    first = openModal(BoardModal, { board: 'Spring collection' });
  });
  act(() => {
    second = openModal(HelpModal);
  });
  await settle(first);
  await expect(first).resolves.toBeUndefined();

  act(() => closeBoard(true));
  act(() => screen.getByText('Help').click());
  await expect(second).resolves.toBe('read');
  expect(screen.queryByText('Help')).toBeNull();
});

test('who waits for a modal learns that its host has gone', async () => {
  const { unmount } = render(<ModalRoot />);
  let answer: Promise<unknown> = Promise.resolve();
  act(() => {
    answer = openModal(HelpModal);
  });
  unmount();
  await expect(answer).resolves.toBeUndefined();
  expect(() => openModal(HelpModal)).toThrow('openModal(): there is no ModalRoot on this page');
});
