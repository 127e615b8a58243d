/*
 * Checks that the attachment icon keeps pulsing after an upload until it is next fully visible, by
 * re-rendering one component with changed upload states while a fake clock moves forward.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { AttachmentsContext, type AttachmentUploads } from '../../../data/uploads/AttachmentsContext';
import { FileAttachmentUploadStateRecord } from '../../../data/uploads/FileAttachmentUploadStateRecord';
import { UploadingAttachmentsIndicator } from './AttachmentsIndicator';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function Indicator({ upload, count }: { upload: { taskId: string; error?: boolean }; count: number }) {
  const attachmentsUploadStates = new Map([['file', FileAttachmentUploadStateRecord.create(upload)]]);
  return (
    <AttachmentsContext value={{ attachmentsUploadStates } as unknown as AttachmentUploads}>
      <UploadingAttachmentsIndicator cardId="vase" count={count} />
    </AttachmentsContext>
  );
}

// Full visibility comes at 1000, 3000 and 5000 ms. An end at 3500 ms is 500 ms past it ((3500 +
// 1000) % 2000), so 1500 ms remain. An end at exactly 1000 ms gives remainder 0 and runs one more
// whole cycle.
test.each([
  [2500, 3000],
  [3500, 5000],
  [1000, 3000],
])('an upload that ends after %i ms pulses until %i ms', async (uploadEnd, pulseEnd) => {
  const { wrapper } = await createStoreWrapper({});
  const { rerender } = render(<Indicator upload={{ taskId: 'vase', error: true }} count={0} />, { wrapper });
  await screen.findByRole('status');
  expect(screen.queryByRole('img')).toBeNull();

  // Must come before the upload starts, because the pulse measures its start with `Date.now()` and
  // its end with `setTimeout`.
  vi.useFakeTimers();
  rerender(<Indicator upload={{ taskId: 'vase' }} count={0} />);
  act(() => vi.advanceTimersByTime(uploadEnd));
  // Another card's task ends the upload for this card, and a count of 1 keeps the icon rendered
  // once the pulse is over.
  rerender(<Indicator upload={{ taskId: 'another card' }} count={1} />);
  act(() => vi.advanceTimersByTime(pulseEnd - uploadEnd - 1));
  expect(screen.getByRole('img').getAttribute('aria-busy')).toBe('true');
  act(() => vi.advanceTimersByTime(1));
  expect(screen.getByRole('img').getAttribute('aria-busy')).toBeNull();
});
