/*
 * Renders the picker as disabled and then as read-only, and checks that the button stays in the
 * first case and is gone in the second.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { PeoplePicker } from './PeoplePicker';

test('the button that invites people stays in its place while the event is saved', async () => {
  const { wrapper } = await createStoreWrapper({});
  // Without guests there are no chips, so the button that invites people is the only one to be
  // found.
  const picker = (props: { readOnly?: boolean; disabled?: boolean }) => (
    <PeoplePicker
      {...props}
      existingAttendees={[]}
      value={[]}
      contacts={[]}
      selfEmail={undefined}
      onChange={() => {}}
    />
  );
  const { rerender } = render(picker({ disabled: true }), { wrapper });
  expect(screen.getByRole<HTMLButtonElement>('button').disabled).toBe(true);
  // The new props replace the old ones, so disabled is no longer set here.
  rerender(picker({ readOnly: true }));
  expect(screen.queryByRole('button')).toBeNull();
});
