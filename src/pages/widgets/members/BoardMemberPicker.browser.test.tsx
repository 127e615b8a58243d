import { cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { MiniToastNotificationsProvider } from '../../kit/toasts/MiniToastNotificationsProvider';
import { BoardMemberPicker } from './BoardMemberPicker';

afterEach(cleanup);

const succeed = async () => {};
const MEMBER = {
  publicUserId: 'cleo',
  name: 'Cleo',
  email: 'cleo@example.com',
  permissionLevel: BoardPermissionLevel.MEMBER,
};

function List({ label, children }: { label: string; children?: ReactNode }) {
  return (
    <section aria-label={label} style={{ blockSize: 100, overflow: 'auto' }}>
      <div style={{ blockSize: 500 }}>{children}</div>
    </section>
  );
}

test('the menu closes when the list with its button scrolls, but not when another one does', async () => {
  const updatePermission = vi.fn(succeed);
  render(
    <I18nProvider {...englishLocaleData}>
      <MiniToastNotificationsProvider>
        <List label="Members">
          <BoardMemberPicker
            member={MEMBER}
            isCurrentUser={false}
            boardPermissions={{
              canEditMemberPermissions: true,
              canUserRemoveMembersFromBoard: true,
              canMemberBeRemovedFromBoard: () => true,
            }}
            updatePermission={updatePermission}
            removeMember={succeed}
            leaveBoard={succeed}
          />
        </List>
        <List label="Boards" />
      </MiniToastNotificationsProvider>
    </I18nProvider>,
  );
  const scroll = (label: string) =>
    new Promise((resolve) => {
      const list = screen.getByRole('region', { name: label });
      list.addEventListener('scroll', resolve, { once: true });
      list.scrollTop = 10;
    });
  const button = screen.getByRole('button', { name: 'Cleo: Member' });
  await userEvent.click(button);
  await screen.findByText('Viewer');
  await scroll('Members');
  await waitFor(() => expect(button.ariaExpanded).toBe('false'));

  await userEvent.click(button);
  await scroll('Boards');
  await userEvent.click(await screen.findByText('Viewer'));
  await waitFor(() => expect(updatePermission).toHaveBeenCalledWith('VIEWER'));
});
