import { afterEach, expect, test, vi } from 'vitest';
import { fetchGoogleContacts } from './googleContacts';

vi.mock('../../../../model/config/getOutsideOrigin', () => ({
  getOutsideOrigin: () => 'https://people.example',
}));

afterEach(() => vi.restoreAllMocks());

test('an empty page of contacts drops neither the earlier nor the later pages', async () => {
  const createPerson = (name: string) => ({
    names: [{ displayName: name }],
    emailAddresses: [{ value: `${name}@example.com` }],
  });
  const pages = [
    { connections: [createPerson('ines')], nextPageToken: '2' },
    { nextPageToken: '3' },
    { connections: [createPerson('jun')] },
  ];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(pages.shift()));
  expect((await fetchGoogleContacts('token')).map(({ name }) => name)).toEqual(['ines', 'jun']);
});
