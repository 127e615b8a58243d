import { afterEach, expect, test, vi } from 'vitest';
import { fetchGoogleContacts } from './googleContacts';

vi.mock('../../../../model/config/getOutsideOrigin', () => ({
  getOutsideOrigin: () => 'https://people.example',
}));

afterEach(() => vi.restoreAllMocks());

test('an empty last page of contacts drops none of the earlier ones', async () => {
  const createPerson = (name: string) => ({
    names: [{ displayName: name }],
    emailAddresses: [{ value: `${name}@example.com` }],
  });
  const pages = [
    { connections: [createPerson('ines')], nextPageToken: '2' },
    { connections: [createPerson('jun')], nextPageToken: '3' },
    {},
  ];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(pages.shift()));
  expect((await fetchGoogleContacts('token')).map(({ name }) => name)).toEqual(['ines', 'jun']);
});
