import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';

export interface GoogleContact {
  email: string;
  name: string;
  imageUrl: string | undefined;
}

interface Person {
  emailAddresses?: { value: string }[];
  names?: { displayName: string }[];
  /** `default` marks a placeholder that Google has generated. */
  photos?: { url: string; metadata?: { primary?: boolean; default?: boolean } }[];
}

function toContacts({
  emailAddresses: [email] = [],
  names: [name] = [],
  photos = [],
}: Person): GoogleContact[] {
  if (!email || !name) return [];
  const photo =
    photos.find(({ metadata }) => metadata?.primary) ??
    photos.find(({ metadata }) => metadata?.default === false);
  return [{ email: email.value, name: name.displayName, imageUrl: photo?.url }];
}

/** Returns all contacts that have both a name and an e-mail address. */
export async function fetchGoogleContacts(accessToken: string): Promise<GoogleContact[]> {
  const url = new URL(`${getOutsideOrigin('google-people')}/v1/people/me/connections`);
  url.search = 'personFields=emailAddresses,names,photos&pageSize=1000';
  const contacts: GoogleContact[] = [];
  for (;;) {
    const response = await fetch(url, { headers: { Authorization: `Bearer ${accessToken}` } });
    if (!response.ok) throw new Error(`fetchGoogleContacts(): Received status of ${response.status}`);
    const page = (await response.json()) as { connections?: Person[]; nextPageToken?: string };
    contacts.push(...(page.connections ?? []).flatMap(toContacts));
    if (!page.connections || !page.nextPageToken) return contacts;
    url.searchParams.set('pageToken', page.nextPageToken);
  }
}
