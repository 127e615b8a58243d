import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';
import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { createHttpError } from '../../rest/createHttpError';

/** A person whom the user can invite. */
export interface GoogleContact {
  readonly email: string;
  /** The person's further addresses. */
  readonly otherEmails?: readonly string[];
  readonly name: string;
  readonly imageUrl?: string | undefined;
}

type Person = gapi.client.people.Person;

const FIELDS = 'emailAddresses,names,photos';
const PAGE_SIZE = '1000';

function getImageUrl({ photos = [] }: Person): string | undefined {
  const photo =
    photos.find(({ metadata }) => metadata?.primary) ??
    // The others are placeholders that Google has generated.
    photos.find((candidate) => candidate.default === false);
  return photo?.url;
}

const getEmails = ({ emailAddresses = [] }: Person) => emailAddresses.flatMap(({ value }) => value || []);

/** Returns no contact for a person without a name or an e-mail address. */
function toContact(person: Person): GoogleContact[] {
  const [email, ...otherEmails] = getEmails(person);
  const name = person.names?.[0]?.displayName;
  return email && name ? [{ email, otherEmails, name, imageUrl: getImageUrl(person) }] : [];
}

interface PageRequest {
  readonly caller: string;
  readonly path: string;
  readonly query: readonly (readonly [name: string, value: string])[];
  readonly listField: 'connections' | 'people';
}

async function readAllPages(accessToken: string, request: PageRequest): Promise<GoogleContact[]> {
  const url = new URL(getOutsideOrigin('google-people') + request.path);
  for (const [name, value] of request.query) url.searchParams.append(name, value);
  const contacts: GoogleContact[] = [];
  for (;;) {
    const response = await fetchUncached(url, { headers: { Authorization: `Bearer ${accessToken}` } });
    if (!response.ok) throw new Error(`${request.caller}(): Received status of ${response.status}`);
    const page = (await response.json()) as {
      connections?: Person[];
      people?: Person[];
      nextPageToken?: string;
    };
    const people = page[request.listField];
    if (!people) return contacts;
    contacts.push(...people.flatMap(toContact));
    if (!page.nextPageToken) return contacts;
    url.searchParams.set('pageToken', page.nextPageToken);
  }
}

/** Returns the contacts that the user has saved. */
export async function fetchGoogleContacts(accessToken: string): Promise<GoogleContact[]> {
  const contacts = await readAllPages(accessToken, {
    caller: 'fetchGoogleContacts',
    path: '/v1/people/me/connections',
    query: [
      ['personFields', FIELDS],
      ['pageSize', PAGE_SIZE],
    ],
    listField: 'connections',
  });
  return contacts.map(({ otherEmails: _, ...contact }) => contact);
}

/** Returns the people of the user's organization. */
export function fetchGoogleDirectoryContacts(accessToken: string): Promise<GoogleContact[]> {
  return readAllPages(accessToken, {
    caller: 'fetchGoogleDirectoryContacts',
    path: '/v1/people:listDirectoryPeople',
    query: [
      ['readMask', FIELDS],
      ['sources', 'DIRECTORY_SOURCE_TYPE_DOMAIN_CONTACT'],
      ['sources', 'DIRECTORY_SOURCE_TYPE_DOMAIN_PROFILE'],
      ['pageSize', PAGE_SIZE],
    ],
    listField: 'people',
  });
}

/** Searches the people with whom the user has exchanged e-mails. */
export async function fetchGoogleOtherContacts({
  query,
  accessToken,
  signal,
}: {
  query: string;
  accessToken: string;
  signal?: AbortSignal;
}): Promise<GoogleContact[]> {
  const parameters = new URLSearchParams({ query, readMask: FIELDS });
  const response = await fetchUncached(
    `${getOutsideOrigin('google-people')}/v1/otherContacts:search?${parameters}`,
    {
      headers: { Authorization: `Bearer ${accessToken}` },
      signal: signal ?? null,
    },
  );
  if (!response.ok) throw await createHttpError(response);
  const { results = [] } = (await response.json()) as gapi.client.people.SearchResponse;
  return results.flatMap(({ person = {} }) => {
    const [email, ...otherEmails] = getEmails(person);
    if (!email) return [];
    const name = person.names?.[0]?.displayName || email;
    return [{ email, otherEmails, name, imageUrl: getImageUrl(person) }];
  });
}
