/*
 * Renders the editor with a stored rule in the zone Asia/Tokyo and presses "Set" without touching
 * a field. The modal has to close without reporting a rule, because a rule built again from the
 * form state could carry another zone than the stored one.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createPageWrapper } from '../../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../../test/pages/FakeDesktop';
import { EventRecurrenceModal } from './EventRecurrenceModal';

test('"Set" keeps the time zone of an unedited rule', async () => {
  const onChange = vi.fn();
  const onClose = vi.fn();
  render(
    <EventRecurrenceModal
      startDateTime={new Date(2027, 2, 10, 11).getTime()}
      recurrence={{ type: 'daily', repeatEvery: 2, terminationType: null, timezone: 'Asia/Tokyo' }}
      onChange={onChange}
      onClose={onClose}
    />,
    { wrapper: await createPageWrapper(new FakeDesktop()) },
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Set' }));
  expect(onClose).toHaveBeenCalledOnce();
  expect(onChange).not.toHaveBeenCalled();
});
