/*
 * Renders both connectors into the real `CardEditPane` and checks what the user can see and press
 * there. The cases for external cards share a helper that merges their fields into a fixed entry,
 * while the report's card is written out in its own test.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderWithBoard } from '../../../../../test/pages/renderCardPane';
import { CardCheckListItemStatus } from '../../../../model/enums/CardCheckListItemStatus';
import { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { CardEditPane } from '../CardEditPane';
import { CardEditPaneExternalCardRecordConnector } from './CardEditPaneExternalCardRecordConnector';
import { CardEditPaneReadOnlyCardRecordConnector } from './CardEditPaneReadOnlyCardRecordConnector';

/**
 * The default `refresh` succeeds without delivering anything, so what such a case sees is the
 * stored content. `fields` is spread last and can therefore replace the defaults, such as
 * `objectUrl`.
 */
function renderExternalCard(fields: object, refresh = vi.fn(async () => {})) {
  const objectInfo = {
    provider: 'jira',
    externalId: '1',
    objectUrl: 'https://tasks.example/1',
    name: 'Kiln',
    note: '',
  };
  return renderWithBoard(
    <CardEditPaneExternalCardRecordConnector
      myDayEntry={MyDayEntryRecord.create({ id: 'entry', objectInfo: { ...objectInfo, ...fields } })}
      fetchAndUpdateExtendedObjectInfo={refresh}
    >
      {(props) => <CardEditPane {...props} />}
    </CardEditPaneExternalCardRecordConnector>,
  );
}

test('an external card keeps its stored content when the refresh fails, and offers a retry', async () => {
  // Only the first call rejects, and later ones use the resolving implementation. The two expected
  // calls are thus the one on mount and the one from the Retry button.
  const refresh = vi.fn(async () => {}).mockRejectedValueOnce(new Error('offline'));
  await renderExternalCard({ tags: ['urgent'], owners: ['external__current_user'], ownerCount: 3 }, refresh);
  await userEvent.click(await screen.findByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  expect(screen.getByRole('link', { name: 'Jira' }).getAttribute('href')).toBe('https://tasks.example/1');
  // A count of 3 with the user in first place makes three owners. The pane shows one of them, Ada,
  // and counts the other 2.
  expect(screen.getByRole('button', { name: /^Assign/ }).textContent).toMatch(/Ada.*2/);
  // This is an assertion too, as `getByRole` throws if there is no match. It shows that the plain
  // string has become a tag with a name.
  screen.getByRole('button', { name: 'Tags urgent' });
});

test("an external card's unsafe address is neither linked nor opened", async () => {
  // The heading must still appear, so only the link and the button depend on the address.
  await renderExternalCard({ objectUrl: 'javascript:alert(1)' });
  screen.getByRole('heading', { name: 'Kiln' });
  expect([screen.queryByRole('link'), screen.queryByRole('button', { name: /^Open in/ })]).toEqual([
    null,
    null,
  ]);
});

test("a report's card shows its own items, and hiding the checked ones writes nothing", async () => {
  // Item `c` names a checklist that is not among `checklistsData`, so it must not show up.
  const { desktop } = await renderWithBoard(
    <CardEditPaneReadOnlyCardRecordConnector
      cardDto={{ id: 'old', name: 'Old glaze', sectionId: 'firing' }}
      checklistsData={[{ id: 'list', name: 'Tiles' }]}
      checklistItemsData={[
        { id: 'a', checklistId: 'list', name: 'Cut', status: CardCheckListItemStatus.CHECKED },
        { id: 'b', checklistId: 'list', name: 'Dip' },
        { id: 'c', checklistId: 'other', name: 'Sell' },
      ]}
      attachmentsData={[]}
      selectedTaskActivityId={false}
      deselectCard={() => {}}
    >
      {(props) => <CardEditPane {...props} />}
    </CardEditPaneReadOnlyCardRecordConnector>,
  );
  // A function, because the list is read again after the checked items have been hidden.
  const getItems = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent);
  // The link's text joins the breadcrumb parts without separators. They were found by way of the
  // section `firing`, as the card itself names no board.
  expect([screen.getByRole('link').textContent, getItems()]).toEqual(['StudioSpringFiring', ['Cut', 'Dip']]);
  await userEvent.click(screen.getByRole('button', { name: 'More options' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Hide checked items' }));
  // The empty `written` shows that hiding is a matter of the view and is not saved.
  expect([getItems(), desktop.written]).toEqual([['Dip'], []]);
});
